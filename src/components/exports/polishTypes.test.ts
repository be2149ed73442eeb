/*
 * Runs each prompt through both rules of `hasPolishTypes`, the general one and that of a
 * homework's page. The rules differ for an official short exercise and for a prompt that has no
 * type and isn't official.
 */
import { expect, it } from 'vitest'
import type { QuestionType } from '@/api/questions/questions'
import { hasPolishTypes } from './polishTypes'

it.each<[QuestionType | undefined, boolean, boolean, boolean]>([
  ['Full_Prompt', false, true, true],
  ['Short_Practice', true, false, true],
  ['Picture_Talk', false, false, false],
  [undefined, true, true, true],
  [undefined, false, false, true],
])(
  'a prompt of type %s, official: %s, offers three polished versions: %s, on its page: %s',
  (questionType, isOfficial, isOffered, isOfferedOnPage) => {
    const prompt = { questionType, isOfficial }
    expect(hasPolishTypes(prompt)).toBe(isOffered)
    expect(hasPolishTypes(prompt, { onHomeworkPage: true })).toBe(isOfferedOnPage)
  },
)

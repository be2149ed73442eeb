/*
 * Finds the Chinese name to show for an exercise, from its question type or else from the way it
 * is graded.
 */
import type { GradingZcType } from '@/api/words/zcType'
import { typeNames } from '@service/areas/wordQuestions/records'

/** Types that are graded without a question. */
const gradingNames: Partial<Record<GradingZcType, string>> = {
  Math_Calc: '数学口算',
  Eng_Text_Writing: '英语课文默写',
  Biology_Reaction: '生化反应式',
  Chemistry_Equation: '化学方程式',
  Sentence_Translation: '句子翻译',
}

/**
 * Where both tables have a key, the name from `typeNames` wins because it is spread last.
 */
const names: Partial<Record<string, string>> = { ...gradingNames, ...typeNames }

/**
 * The question type takes precedence; the general name is left for when neither type is known.
 */
export const exerciseName = (questionType: string, correctType: string) =>
  names[questionType] ?? names[correctType] ?? '字词作业'

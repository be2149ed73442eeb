import type { BlankMark } from '@/api/words/wordQuestions'
import { generateLocalId } from '@/utils/lists/localId'

/** What the teacher types for one question: its words, or the whole of it. */
export interface SceneInput {
  id: string
  content: string
  /** They move with their characters. */
  textMark: BlankMark[]
  wordList?: string[]
}

export const newInput = (content = ''): SceneInput => ({
  id: generateLocalId(),
  content,
  textMark: [],
})

export const withContent = (inputs: SceneInput[]) => inputs.filter(({ content }) => content)

/** The mark with the text that it covers now. The pinyin of other characters is dropped. */
export function renewMark(text: string, { pinyin, ...mark }: BlankMark): BlankMark {
  const covered = text.slice(mark.start, mark.end)
  return { ...mark, text: covered, ...(pinyin && covered === mark.text && { pinyin }) }
}

/** Names the first question without a text; undefined when all have one. */
export function emptyQuestion(texts: string[]): string | undefined {
  const index = texts.indexOf('')
  return index < 0 ? undefined : `第${index + 1}题不能为空`
}

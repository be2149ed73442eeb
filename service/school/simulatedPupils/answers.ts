import type { State } from '@service/core/state'
import { sampleFile, type FileType, type PupilFile } from './files'

/** What a pupil hands in: a text, files, or both. */
export interface PupilAnswer {
  content: string
  files: PupilFile[]
}

/** Hand-ins of every kind, for tasks that leave the choice to the pupils. */
const mixed: Array<{ content?: string; types: FileType[] }> = [
  { content: '我讲了“守株待兔”，爷爷听完哈哈大笑。', types: ['IMAGE'] },
  { types: ['AUDIO'] },
  { types: ['IMAGE', 'IMAGE', 'IMAGE', 'AUDIO'] },
  { content: '我讲的是“画龙点睛”。\n奶奶还给我补充了另一个故事。', types: [] },
  { types: ['VIDEO'] },
  { content: '笔记写在文件里了。', types: ['ELECTRONIC_FILE'] },
  { content: '已经完成，请老师查看家长签名。', types: ['SIGNATURE'] },
  { types: ['IMAGE', 'IMAGE', 'IMAGE', 'IMAGE', 'IMAGE', 'IMAGE', 'AUDIO'] },
]

/** How many files of one type a pupil hands in. */
const counts = [1, 2, 1, 3, 6]

/**
 * An answer that fits what the task asks for: "AUDIO" has recordings. `position` varies it from pupil
 * to pupil.
 */
export function answerTo(state: State, submitType: string, position: number): PupilAnswer {
  const files = (types: FileType[]) =>
    types.map((type, index) => sampleFile(state, type, position + index))

  if (['IMAGE', 'AUDIO', 'VIDEO', 'ELECTRONIC_FILE', 'SIGNATURE'].includes(submitType)) {
    const count = submitType === 'IMAGE' ? counts[position % counts.length] : 1
    return { content: '', files: files(Array<FileType>(count).fill(submitType as FileType)) }
  }
  const { content = '', types } = mixed[position % mixed.length]
  return { content, files: files(types) }
}

/*
 * Puts together the attachments of a sample homework: the picture and the video come from existing
 * sample sources, while the spoken text and the note are stored as new files.
 */
import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import { speech } from '@service/core/speech'
import type { State } from '@service/core/state'
import { addFile } from '@service/core/storage'
import { handwrittenPages } from '@service/school/paper/sheets'
import { sampleFile } from '@service/school/simulatedPupils'

/** A homework sheet, spoken instructions, a short video and a note for the parents. */
export function sampleAttachments(state: State, sheet: string): AttachFile[] {
  const spoken = '请先朗读课文三遍，再完成练习。'
  // Handed to addFile as a function, like no other content here: this code never calls it and
  // leaves the recording to the storage.
  const speak = () => speech.record([{ text: spoken, voice: 'chinese' }], 0)
  const note = Buffer.from('家长您好：\n请提醒孩子独立完成练习，并检查书写。\n')
  return [
    { type: 'IMAGE', url: handwrittenPages(state, sheet, 'Chinese')[0].imgUrl, name: '练习.jpg' },
    { type: 'AUDIO', url: addFile(state, { bytes: speak }, 'mp3'), name: '朗读要求' },
    { type: 'VIDEO', url: sampleFile(state, 'VIDEO').url, name: '观潮讲解.mp4' },
    { type: 'ELECTRONIC_FILE', url: addFile(state, { bytes: note }, 'txt'), name: '致家长.txt' },
  ]
}

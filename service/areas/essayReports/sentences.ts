/*
 * Collects the best sentence of each graded essay and lets the teacher edit, delete and export
 * them. extractSentences fills the table from the paragraph comments of the essays; the other
 * routes work on those rows until the next extraction replaces them. Each route that gets a
 * sentence id goes through findSentence, which also looks up the homework, so that the access
 * rules of the homework hold for its sentences.
 */
import type { GoodSentence } from '@/api/homework/goodSentences'
import { essays } from '@service/areas/essays/records'
import { readContentFile } from '@service/core/content'
import { wordDocument } from '@service/core/documents'
import { listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import type { State } from '@service/core/state'
import { defineTable } from '@service/core/tables'
import { allHomework } from '@service/school/homework/homework'
import { route, type TeacherCall } from '@service/school/route'
import { sampleNote } from '@service/school/works/workExports'
import { findEssayHomework, gradedPupils, type EssayHomework } from './graded'

/**
 * The pupil's name isn't kept here but read from the essay for each reply.
 */
interface StoredSentence {
  id: string
  homeworkId: string
  essayId: string
  sentence: string
  comment: string
}

export const goodSentences = defineTable<StoredSentence>({
  belongsTo: { homeworkId: allHomework, essayId: essays },
})

/** The backgrounds of the exported document, by the names of their pictures. */
const backgrounds = ['leaves', 'clouds', 'stationery']
/**
 * The same path serves to read the picture's content and, behind "/cdn", to build its address, so
 * the two can't drift apart.
 */
const pictureOf = (name: string) => `/inReplies/wordBackgrounds/${name}.svg`

const path = '/user/homework/sentence'

export const sentenceRoutes = [
  route('POST', `${path}/list/:homeworkId`, (call) => {
    const { id } = findEssayHomework(call, call.params.homeworkId)
    return sentencesOf(call.state, id).map((stored) => toReply(call.state, stored))
  }),

  route('POST', `${path}/extract/:homeworkId`, (call) => {
    extractSentences(call.state, findEssayHomework(call, call.params.homeworkId))
  }),

  route('POST', `${path}/update/:id`, (call) => {
    const stored = findSentence(call, call.params.id)
    // A sentence of nothing but spaces is refused, while the comment may be empty.
    const sentence = text(call.body.sentence).trim()
    if (!sentence) throw new Refusal(400, '请输入好句内容')
    Object.assign(stored, { sentence, comment: text(call.body.comment) })
  }),

  route('DELETE', `${path}/delete/:id`, (call) => {
    goodSentences(call.state).delete(findSentence(call, call.params.id).id)
  }),

  route('POST', `${path}/exportBase64`, async (call) => {
    const { sentenceIds, contentType, templateUrl } = call.body
    // One id that can't be found refuses the whole export. The document follows the order of the
    // ids.
    const chosen = listOf(sentenceIds).map((id) => findSentence(call, text(id)))
    if (!chosen.length) throw new Refusal(1002, '没有可导出的好句')
    // The address is only compared with the known backgrounds and never opened itself; one that
    // matches none gives a document without a background.
    const picture = backgrounds
      .map(pictureOf)
      .find((path) => call.urlOf(`/cdn${path}`) === templateUrl)
    const document = await wordDocument({
      title: '好句集锦',
      note: sampleNote,
      background: picture ? (await readContentFile(picture)).bytes : undefined,
      parts: chosen.flatMap((stored) => [
        stored.sentence,
        { line: `——${toReply(call.state, stored).studentName}`, at: 'end' as const },
        ...(contentType === 1 ? [{ label: '老师点评', text: stored.comment }] : []),
      ]),
    })
    return document.toString('base64')
  }),

  route('GET', '/system/wordBg/config', (call) => ({
    wordBgItems: backgrounds.map((name) => {
      const url = call.urlOf(`/cdn${pictureOf(name)}`)
      return { templateUrl: url, imgUrl: url }
    }),
  })),
]

const sentencesOf = (state: State, homeworkId: string) =>
  goodSentences(state).filter((stored) => stored.homeworkId === homeworkId)

const toReply = (
  state: State,
  { id, essayId, sentence, comment }: StoredSentence,
): GoodSentence => ({ id, sentence, comment, studentName: essays(state).get(essayId)!.name })

function findSentence(call: TeacherCall, id: string) {
  const stored = goodSentences(call.state).get(id)
  if (!stored) throw new Refusal(1002, '好句不存在或已被删除')
  // Called for its refusal alone: a sentence id doesn't tell whether this teacher may use the
  // homework behind it.
  findEssayHomework(call, stored.homeworkId)
  return stored
}

/** The longest sentence of each essay, with the note on its paragraph. Edited ones are lost. */
export function extractSentences(state: State, homework: EssayHomework) {
  const homeworkId = homework.id
  const members = gradedPupils(state, homework)
  // Checked before anything is deleted, so a refusal leaves the earlier sentences in place.
  if (!members.length) throw new Refusal(1002, '没有批改完成的作文')
  goodSentences(state).deleteWhere((stored) => stored.homeworkId === homeworkId)
  // Pupils who copied may share their longest sentence; the later one then gets the longest that
  // isn't taken yet.
  const taken = new Set<string>()
  for (const { essay } of members) {
    // A sentence needs an end mark, and a closing quotation mark after it is kept. "天亮了。我们出发！快"
    // gives "天亮了。" and "我们出发！", and the rest is dropped. An essay without paragraph comments has
    // no candidates.
    const candidates = (essay.correctResult!.paragraphCommentList ?? []).flatMap(
      ({ paragraph, comment }) =>
        (paragraph.match(/[^。！？.!?]+[。！？.!?]+[”"]?/g) ?? []).map((sentence) => ({
          sentence: sentence.trim(),
          comment,
        })),
    )
    // Sorting is stable, so of equally long sentences the earlier one wins.
    const [best] = candidates
      .filter(({ sentence }) => !taken.has(sentence))
      .sort((one, other) => other.sentence.length - one.sentence.length)
    // Without a sentence that is still free, the essay is left out.
    if (!best) continue
    taken.add(best.sentence)
    goodSentences(state).add({ homeworkId, essayId: essay.id, ...best })
  }
}

/*
 * Takes in photographed word sheets, files them in a batch and starts their grading. Two
 * generations of the submit route turn their different bodies into one SentExercise and hand it to
 * takeSheets, which does the rest. The older one can add to an existing batch, whose id the client
 * gets from latestBatch; the newer one begins a batch each time. Batches remember fingerprints of
 * the lists they received, by which a repeated submission is recognised.
 */
import type { EssayLanguage } from '@/api/questions/questions'
import { localTime } from '@service/core/clock'
import { text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { takeGradings } from '@service/school/quota'
import { route, type TeacherCall } from '@service/school/route'
import { gradeOneByOne } from '@service/school/works/grading'
import { fingerprintOf, readUploads } from '@service/school/works/uploads'
import { inBatch, type Batch } from '@service/school/works/works'
import { exerciseName } from './exerciseNames'
import { readableQuestion } from '@service/areas/wordQuestions/records'
import {
  batchesOf,
  wordBatches,
  wordGrader,
  wordWorks,
  type Generation,
  type WordBatchDetails,
} from './records'
import { asked, wordsAsked } from './verdicts'

export const submissionRoutes = [
  route('POST', '/user/zc/v2/submit/batch', (call) => {
    // The question may be left out here, so the type comes from the request and decides which
    // sample words the sheets get.
    const { zcList, zcQuestionId, quesType, correctType } = call.body
    takeSheets(call, zcList, {
      generation: 2,
      questionId: text(zcQuestionId),
      questionType: text(quesType),
      correctType: text(correctType),
    })
  }),

  route('POST', '/user/zc/submit/zcSubmit', (call) => {
    const { zcList, zcQuestionId, batchId } = call.body
    // The type is the question's own; the questionType in the request is not used.
    const { id: questionId, type: questionType } = readableQuestion(call, text(zcQuestionId))
    const batch = text(batchId) ? wordBatches.find(call, text(batchId)) : undefined
    // New sheets get their words from the question in the request, so in another question's batch
    // they would not fit the sheets already there.
    if (batch && batch.details.questionId !== questionId) {
      throw new Refusal(400, '该批次属于另一道题目')
    }
    const exercise = { generation: 1, questionId, questionType, correctType: questionType } as const
    takeSheets(call, zcList, exercise, batch)
  }),

  route(
    'GET',
    '/user/zc/record/latestBatch/:questionId',
    (call) => batchesOf(call, call.params.questionId)[0]?.id ?? null,
  ),
]

/**
 * An empty questionId means an exercise without a question.
 */
interface SentExercise {
  generation: Generation
  questionId: string
  questionType: string
  correctType: string
}

/** Adds the sheets to the batch, or to a new one, and starts grading them. */
function takeSheets(
  call: TeacherCall,
  zcList: unknown,
  exercise: SentExercise,
  existing?: Batch<WordBatchDetails>,
) {
  const { state, clock, teacher } = call
  const { questionId, questionType } = exercise
  const question = questionId ? readableQuestion(call, questionId) : undefined
  const uploads = readUploads(call, zcList, '作业')
  // Compared with all the batches the teacher owns, so a repeat is refused whichever batch or
  // question it is sent for.
  const fingerprint = fingerprintOf(zcList)
  if (
    wordBatches.ownedBy(call).some(({ details }) => details.fingerprints?.includes(fingerprint))
  ) {
    throw new Refusal(2027, '这些作业已经提交过了，请勿重复提交')
  }
  // One grading for each sheet. This comes after the check for repeats, so that a refused repeat
  // uses up none, and before anything is added to a batch.
  takeGradings(call, uploads.length)

  const batch =
    existing ?? wordBatches.add(call, teacher.id, detailsOf(exercise, question?.name ?? ''))
  // Added to the earlier ones, since a batch can receive several lists. A batch may also have no
  // fingerprints yet.
  batch.details.fingerprints = [...(batch.details.fingerprints ?? []), fingerprint]
  // The words are worked out once, but asked() makes new entries for each sheet. Grading writes
  // verdicts into the entries, so shared ones would give every pupil the same result.
  const words = wordsAsked(questionType, question)
  const added = uploads.map(({ name, pages }) =>
    wordWorks(state).add({
      ...inBatch(batch, name),
      createTime: localTime(clock.now()),
      status: 'Uploaded',
      quesType: questionType,
      userImgAnswerList: pages,
      words: asked(words),
    }),
  )
  // Not awaited: the request is answered while the sheets may still be 'Uploaded'.
  gradeOneByOne(call, added, wordGrader)
}

const detailsOf = (
  { generation, questionId, questionType, correctType }: SentExercise,
  questionName: string,
): WordBatchDetails => ({
  generation,
  questionId,
  questionName,
  correctType,
  correctTypeStr: exerciseName(questionType, correctType),
  subject: languageOf(questionType),
})

/**
 * Goes by how the type begins: 'Dictation' is Chinese, and so is an empty or unknown type.
 */
const languageOf = (questionType: string): EssayLanguage =>
  /^(En|Sentence)/.test(questionType) ? 'English' : 'Chinese'

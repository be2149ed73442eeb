import type {
  Answers,
  AnswerSheetScanResult,
  SavedResult,
  ScoreConflict,
  StoredScan,
} from '@/api/answerCards/answerSheets'
import type { TimeValue } from '@/utils/text/time'
import { answerSignature } from './answers'
import { scanRecordKey, type CardOwner } from './roster'

/**
 * A card that was scanned, now or earlier. What the page shows of all cards is derived from them:
 * the service has one result for each pupil, and any number of cards may be on their way there.
 */
export interface ScannedCard {
  /** Whose it is: see `scanRecordKey`. */
  key: string
  /** A later card has a higher one. */
  place: number
  /**
   * saving: the service doesn't have it yet, or not its correction.
   * filed: the service has it, or had it until a later card of the pupil was filed.
   * conflict: the service has another result, and the teacher is to choose.
   * kept: she has chosen that other result, or corrected the answers that were read.
   */
  state: 'saving' | 'filed' | 'conflict' | 'kept'
  conflict?: ScoreConflict
  /** When it was recognised; 0 for a card of an earlier visit. */
  time: number
  /** The service's id of the result; empty until it is filed. */
  id: string
  studentNo: string
  name: string
  classId: string
  studentId: string
  score?: number
  answers: Answers
  imageUrl: string
  originalImageUrl: string
  imageExpired?: boolean
  imageExpireAt?: TimeValue
  imageRetentionDays?: number
  incompleteCapture: boolean
  /** Questions whose answers were inferred, and those that could not be read. */
  reviewQuestions: string[]
  unrecognizedQuestions: string[]
  recognitionWarning: string
}

/** The service's records, the newest first. */
export const storedCards = (records: StoredScan[]): ScannedCard[] =>
  records.map(storedCard).filter(({ key }) => key)

const storedCard = (record: StoredScan, index: number): ScannedCard => ({
  key: scanRecordKey(record),
  place: -1 - index,
  state: 'filed',
  time: 0,
  id: text(record.id),
  studentNo: text(record.studentNo || record.student_no),
  name: text(record.name),
  classId: text(record.classId || record.class_id),
  studentId: text(record.studentId || record.student_id),
  score: record.score ?? undefined,
  answers: record.answers ?? {},
  imageUrl: record.imageUrl || record.image_url || '',
  originalImageUrl: record.originalImageUrl || record.original_image_url || '',
  imageExpired: record.imageExpired ?? record.image_expired ?? false,
  imageExpireAt: record.imageExpireAt ?? record.image_expire_at,
  imageRetentionDays: record.imageRetentionDays || record.image_retention_days || undefined,
  incompleteCapture: record.incompleteCapture === true,
  reviewQuestions: questionNumbers(record.reviewQuestions),
  unrecognizedQuestions: questionNumbers(record.unrecognizedQuestions),
  recognitionWarning: record.recognitionWarning ?? '',
})

export function recognizedCard(
  data: AnswerSheetScanResult,
  pupil: CardOwner,
  place: number,
): ScannedCard {
  return {
    key: scanRecordKey(pupil),
    studentNo: pupil.studentNo,
    name: pupil.name ?? '',
    classId: pupil.classId ?? '',
    studentId: pupil.studentId ?? '',
    place,
    state: 'saving',
    time: Date.now(),
    id: '',
    score: data.score ?? 0,
    answers: data.answers ?? {},
    imageUrl: data.imageUrl ?? '',
    originalImageUrl: data.originalImageUrl ?? '',
    incompleteCapture: data.incompleteCapture === true,
    reviewQuestions: questionNumbers(data.reviewQuestions),
    unrecognizedQuestions: questionNumbers(data.unrecognizedQuestions),
    recognitionWarning: data.warning ?? '',
  }
}

/** The service has taken the card, and may know more of the pupil. */
export function markFiled(card: ScannedCard, saved: SavedResult) {
  card.state = 'filed'
  card.id = text(saved.id)
  card.studentNo = text(saved.student_no || saved.studentNo) || card.studentNo
  card.name = saved.student_name || saved.studentName || card.name
  card.classId = text(saved.class_id || saved.classId) || card.classId
  card.studentId = text(saved.student_id || saved.studentId) || card.studentId
  card.score = saved.score ?? card.score
}

const isListed = ({ state }: ScannedCard) => state === 'saving' || state === 'filed'
const newestFirst = (a: ScannedCard, b: ScannedCard) => b.place - a.place

/** One for each pupil, the newest first. */
export function listedCards(cards: ScannedCard[]): ScannedCard[] {
  const seen = new Set<string>()
  return cards
    .filter(isListed)
    .sort(newestFirst)
    .filter(({ key, id }) => {
      // Without a roster, the service may know a pupil of whom the card has only the number.
      const isNew = !seen.has(key) && !seen.has(id)
      seen.add(key)
      if (id) seen.add(id)
      return isNew
    })
}

/** The card whose result the service has of this pupil. */
export const currentResult = (cards: ScannedCard[], pupilKey: string): ScannedCard | undefined =>
  cards
    .filter(({ key, state }) => key === pupilKey && state === 'filed')
    .sort(newestFirst)
    .at(0)

/** When a card of this pupil was last recognised; 0 for never. */
export const lastSeen = (cards: ScannedCard[], key: string): number =>
  Math.max(0, ...cards.filter((card) => card.key === key && isListed(card)).map(({ time }) => time))

/** The teacher has been asked about a card of this pupil with these answers. */
export function isAskedBefore(cards: ScannedCard[], card: ScannedCard): boolean {
  const signature = answerSignature(card.answers)
  return cards.some(
    ({ key, state, answers }) =>
      key === card.key &&
      (state === 'conflict' || state === 'kept') &&
      answerSignature(answers) === signature,
  )
}

const text = (value: unknown) => String(value ?? '')

const questionNumbers = (numbers: Array<number | string> | null | undefined) =>
  (numbers ?? []).map((number) => text(number).trim()).filter(Boolean)

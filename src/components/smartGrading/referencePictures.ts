import {
  AnswerForm,
  type AnswerSource,
  type ReferenceAnswer,
} from '@/api/smartGrading/referenceAnswers'
import { parseLosslessJson } from '@/utils/losslessJson'

type Answer = Partial<Pick<ReferenceAnswer, 'type' | 'contentJson'>> | null | undefined

/** Undefined for a text that cannot be read. */
export function contentOf(answer: Answer): { source?: AnswerSource | null } | null | undefined {
  const content = answer?.contentJson
  if (typeof content !== 'string') return content
  try {
    return parseLosslessJson(content) as ReturnType<typeof contentOf>
  } catch {
    return undefined
  }
}

/** The files of a reference answer as they are stored. */
export const sourceOf = (answer: Answer): AnswerSource => contentOf(answer)?.source ?? {}

/** Whether the answers are written on the homework's pages; so without a type. */
export const isMerged = (answer: Answer) => Number(answer?.type ?? 0) === AnswerForm.merged

/** The addresses of the pictures of each kind; without any where there are none. */
export function picturesOf(answer: Answer): Record<keyof AnswerSource, string[]> {
  const { mergeFiles, attachFiles, homeworkFiles, answerFiles } = sourceOf(answer)
  return {
    mergeFiles: addressesOf(mergeFiles),
    attachFiles: addressesOf(attachFiles),
    homeworkFiles: addressesOf(homeworkFiles),
    answerFiles: addressesOf(answerFiles),
  }
}

const addressFields = ['imgUrl', 'url', 'resizeUrl', 'imgRotateUrl'] as const

type AddressField = (typeof addressFields)[number]

/** An entry is a record or the bare address; those without an address are left out. */
export const addressesOf = (pictures: unknown): string[] => readAddresses(pictures, addressFields)

/** The same pictures in the same order, small where there is a small one. */
export const thumbnailsOf = (pictures: unknown): string[] =>
  readAddresses(pictures, ['resizeUrl', ...addressFields])

const readAddresses = (pictures: unknown, fields: readonly AddressField[]): string[] =>
  Array.isArray(pictures)
    ? pictures.map((picture) => addressOf(picture, fields)).filter(Boolean)
    : []

function addressOf(picture: unknown, fields: readonly AddressField[]): string {
  if (typeof picture === 'string') return picture
  const addresses = (picture ?? {}) as Partial<Record<AddressField, string | null>>
  return fields.map((name) => addresses[name]).find(Boolean) ?? ''
}

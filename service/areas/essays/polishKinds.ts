import type { CorrectResult, StructuredText, StructureKey } from '@/api/essays/essayResult'
import type { PolishCode, TranslatedPolishCode } from '@/api/essays/polishCode'
import { Refusal } from '@service/core/http/refusal'
import { joinParts, splitIntoParts, writtenParts, type Part } from './structuredText'

/** The three polished versions of an essay. */
export const polishKinds = [
  { field: 'polish', type: 'Polish', name: '润色提升', version: 'improved' },
  { field: 'basePolish', type: 'Base', name: '基础矫正', version: 'basic' },
  { field: 'modelPolish', type: 'Model', name: '习作升格', version: 'upgraded' },
] as const

export type PolishKind = (typeof polishKinds)[number]

type Version = keyof typeof PolishCode

/** The service imports no values from the app; the types keep both equal. */
export const polishCodes: typeof PolishCode = { improved: 3, basic: 4, upgraded: 5 }
export const translatedCodes: typeof TranslatedPolishCode = { improved: 0, basic: 1, upgraded: 2 }

/** The version that a request's `type` names, in the codes of its call. */
export function findPolishKind(codes: Record<Version, number>, type: unknown): PolishKind {
  const kind = polishKinds.find(({ version }) => codes[version] === Number(type))
  if (!kind) throw new Refusal(400, '润色类型不正确')
  return kind
}

/** The key of a structured version: 'letter', 'baseLetter', 'modelLetter'. */
export function structureKey({ require }: CorrectResult, { type }: PolishKind): StructureKey {
  const key = type === 'Polish' ? require.style.toLowerCase() : type.toLowerCase() + require.style
  return key as StructureKey
}

/** Replaces a version. A structured one is split into the same parts again. */
export function writeVersion(result: CorrectResult, kind: PolishKind, text: string) {
  const stored = result.polishStructure?.[structureKey(result, kind)]
  if (stored) writeParts(result, kind, { ...stored, ...findParts(text, writtenParts(stored)) })
  else result[kind.field] = text
}

export function writeParts(result: CorrectResult, kind: PolishKind, parts: StructuredText) {
  result.polishStructure = { ...result.polishStructure, [structureKey(result, kind)]: parts }
  // The plain text is stored too, for pages that don't read the parts.
  result[kind.field] = joinParts(parts)
}

function findParts(text: string, parts: Part[]): StructuredText {
  const found = splitIntoParts(text, parts)
  return Object.fromEntries(parts.map((part) => [part, found[part]]))
}

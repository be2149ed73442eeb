import type { CorrectResult, StructuredText, StructureKey } from '@/api/essays/essayResult'
import { joinParts, splitIntoParts, writtenParts, type Part } from './structuredText'

/** The three polished versions of an essay. Requests name them by their index here. */
export const polishKinds = [
  { field: 'polish', type: 'Polish', name: '润色提升', version: 'improved' },
  { field: 'basePolish', type: 'Base', name: '基础矫正', version: 'base' },
  { field: 'modelPolish', type: 'Model', name: '习作升格', version: 'upgraded' },
] as const

export type PolishKind = (typeof polishKinds)[number]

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

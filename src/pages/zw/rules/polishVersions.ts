import type { CorrectResult, StructuredText, StructureKey } from '@/api/essays/essayResult'
import { PolishCode, TranslatedPolishCode } from '@/api/essays/polishCode'
import type { CorrectConfig } from '@/api/preferences/correctConfig'

/**
 * The service rewrites an essay in up to three versions; its calls use different codes for them.
 */
export const polishKinds = [
  {
    name: '润色提升',
    /** The field of a version stored as plain prose, and its switch in the grading options. */
    field: 'polish',
    /** Position in `polishFieldKeys`. */
    index: 0,
    /** `type` in the address of the editors. */
    editorType: 1,
    /** `type` for copying and saving versions that are stored by part. */
    copyType: PolishCode.improved,
    /** `type` of the Word export with translations. */
    translatedType: TranslatedPolishCode.improved,
    fileLabel: '作文润色提升',
    rePolishType: 'Polish',
  },
  {
    name: '基础矫正',
    field: 'basePolish',
    index: 1,
    editorType: 2,
    copyType: PolishCode.basic,
    translatedType: TranslatedPolishCode.basic,
    fileLabel: '作文基础矫正',
    rePolishType: 'Base',
  },
  {
    name: '习作升格',
    field: 'modelPolish',
    index: 2,
    editorType: 3,
    copyType: PolishCode.upgraded,
    translatedType: TranslatedPolishCode.upgraded,
    fileLabel: '作文习作升格',
    rePolishType: 'Model',
  },
] as const

export type PolishKind = (typeof polishKinds)[number]
export type PolishField = PolishKind['field'] | StructureKey

const [improved, basic, upgraded] = polishKinds

/** The version that an editor's address names. */
export const polishKindOf = (editorType?: string): PolishKind =>
  polishKinds.find((kind) => kind.editorType === Number(editorType)) ?? improved

/** Letters, proposals and speeches are stored by part. */
export function isStructuredPolish({ zwType, require, polishStructure }: CorrectResult): boolean {
  if (require.style === 'Letter') return true
  if (zwType !== 'Chinese') return false
  return require.style === 'Proposal' || (require.style === 'Speech' && Boolean(polishStructure))
}

export const structureKeysByStyle: Record<string, readonly StructureKey[]> = {
  Letter: ['letter', 'baseLetter', 'modelLetter'],
  Proposal: ['proposal', 'baseProposal', 'modelProposal'],
  Speech: ['speech', 'baseSpeech', 'modelSpeech'],
}

/** Where the improved, the basic and the upgraded version are stored. */
export function polishFieldKeys(result: CorrectResult): readonly PolishField[] {
  const isPlain =
    !isStructuredPolish(result) || (result.zwType === 'Chinese' && !result.polishStructure)
  return isPlain
    ? polishKinds.map(({ field }) => field)
    : structureKeysByStyle[result.require.style]
}

/** One version by its kind's `index`; undefined when the service wrote none. */
export function polishVersionText(
  result: CorrectResult,
  index: PolishKind['index'],
): string | StructuredText | undefined {
  const store: Partial<Record<PolishField, string | StructuredText | null>> | null | undefined =
    isStructuredPolish(result) ? result.polishStructure : result
  return store?.[polishFieldKeys(result)[index]] || undefined
}

export interface PolishSection {
  /** Up to two tabs: the corrected text (in one or two versions) and the upgraded one. */
  tabs: string[]
  /** The versions within the first tab. */
  innerTabs: string[]
  /** Set only when there is a single version. */
  title: string
  /** The version being shown, its field and its text. */
  kind: PolishKind
  field: PolishField
  text: string | StructuredText | undefined
}

/**
 * The polish section of the result page; undefined when no requested version exists. `selected` may
 * come from another essay with more versions, so it can be out of range.
 */
export function polishSection(
  result: CorrectResult,
  options: CorrectConfig,
  selected: { tab: number; innerTab: number },
): PolishSection | undefined {
  const has = (kind: PolishKind) =>
    Boolean(options[kind.field] && polishVersionText(result, kind.index))
  const offered = polishKinds.filter(has)
  const inner = offered.filter((kind) => kind !== upgraded)

  const tabs: string[] = []
  if (has(improved) || has(basic)) {
    tabs.push(options.polish && options.basePolish ? '原文润色' : inner[0].name)
  }
  if (has(upgraded)) tabs.push(upgraded.name)
  if (!tabs.length) return undefined

  const isUpgraded = (tabs[selected.tab] ?? tabs[0]) === upgraded.name
  const kind = isUpgraded ? upgraded : (inner[selected.innerTab] ?? inner[0])
  return {
    tabs,
    innerTabs: inner.map(({ name }) => name),
    title: offered.length === 1 ? offered[0].name : '',
    kind,
    field: polishFieldKeys(result)[kind.index],
    text: polishVersionText(result, kind.index),
  }
}

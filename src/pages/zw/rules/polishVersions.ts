import type {
  CorrectConfig,
  CorrectResult,
  StructuredText,
  StructureKey,
} from '@/api/essays/essayResult'
import { PolishCode } from '@/api/essays/polishCode'

/** The service rewrites an essay in up to three ways, and each of its calls numbers them anew. */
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
    translatedType: 0,
    fileLabel: '作文润色提升',
    rePolishType: 'Polish',
  },
  {
    name: '基础矫正',
    field: 'basePolish',
    index: 1,
    editorType: 2,
    copyType: PolishCode.basic,
    translatedType: 1,
    fileLabel: '作文基础矫正',
    rePolishType: 'Base',
  },
  {
    name: '习作升格',
    field: 'modelPolish',
    index: 2,
    editorType: 3,
    copyType: PolishCode.upgraded,
    translatedType: 2,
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

/** One version by its kind's `index`; none when the service wrote none. */
export function polishVersionText(
  result: CorrectResult,
  index: PolishKind['index'],
): string | StructuredText | undefined {
  const store: Partial<Record<PolishField, string | StructuredText | null>> | null | undefined =
    isStructuredPolish(result) ? result.polishStructure : result
  return store?.[polishFieldKeys(result)[index]] || undefined
}

export interface PolishSection {
  /** The pupil's text put right, in one or two versions, and the upgraded one. */
  tabs: string[]
  /** The versions behind the first tab. */
  innerTabs: string[]
  /** Only where there is nothing to choose from. */
  title: string
  /** The version on show, where it is stored, and what stands there. */
  kind: PolishKind
  field: PolishField
  text: string | StructuredText | undefined
}

/**
 * What the result page shows of the versions that the teacher asked for; nothing if there are none.
 * The selected tabs may be those of another essay, with more versions.
 */
export function polishSection(
  result: CorrectResult,
  options: CorrectConfig,
  selected: { tab: number; innerTab: number },
): PolishSection | undefined {
  const has = (kind: PolishKind) =>
    Boolean(options[kind.field] && polishVersionText(result, kind.index))
  const offered = polishKinds.filter((kind) => (kind === improved ? options.polish : has(kind)))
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

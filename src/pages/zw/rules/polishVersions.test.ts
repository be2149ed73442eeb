/*
 * Checks which stored versions of a polished essay are found and how they are arranged in tabs.
 * `essay` fills each version with the name of its own field, so the text that comes back shows
 * which field was read. The first table varies language, style and storage by part; the second
 * varies the versions asked for, those written and the selected tabs.
 */
import { expect, it } from 'vitest'
import type { CorrectResult, PolishStructure } from '@/api/essays/essayResult'
import { polishSection, polishVersionText } from './polishVersions'

const plain = ['polish', 'basePolish', 'modelPolish']
const options = { polish: true, basePolish: true, modelPolish: true }

/** An essay in which the text of each version names its field. */
function essay(zwType: string, style: string, isByPart: boolean): CorrectResult {
  // For `letter` this gives `letter`, `baseLetter` and `modelLetter`, the spelling that
  // `structureKeysByStyle` uses.
  const keys = ['letter', 'proposal', 'speech'].flatMap((key) => {
    const name = key[0].toUpperCase() + key.slice(1)
    return [key, `base${name}`, `model${name}`]
  })
  return {
    zwType,
    require: { style },
    ...Object.fromEntries(plain.map((key) => [key, key])),
    polishStructure: isByPart
      ? (Object.fromEntries(keys.map((key) => [key, { body: key }])) as PolishStructure)
      : null,
  } as CorrectResult
}

// Letters, and proposals in Chinese, have no versions without storage by part, even though the
// plain fields are filled. A Chinese speech falls back to the plain fields, and English uses them
// for both proposals and speeches.
it.each<[string, string, boolean, string[]]>([
  ['Chinese', 'Other', false, plain],
  ['Chinese', 'Other', true, plain],
  ['Chinese', 'Letter', true, ['letter', 'baseLetter', 'modelLetter']],
  ['Chinese', 'Letter', false, []],
  ['Chinese', 'Proposal', true, ['proposal', 'baseProposal', 'modelProposal']],
  ['Chinese', 'Proposal', false, []],
  ['Chinese', 'Speech', true, ['speech', 'baseSpeech', 'modelSpeech']],
  ['Chinese', 'Speech', false, plain],
  ['English', 'Letter', true, ['letter', 'baseLetter', 'modelLetter']],
  ['English', 'Letter', false, []],
  ['English', 'Proposal', true, plain],
  ['English', 'Speech', true, plain],
])('%s, %s, by part %s: %o', (zwType, style, isByPart, versions) => {
  const result = essay(zwType, style, isByPart)
  const found = ([0, 1, 2] as const).map((index) => polishVersionText(result, index))
  // An undefined version becomes an empty list, which `flatMap` drops, so a result without
  // versions compares equal to `[]`.
  expect(found.flatMap((text) => (typeof text === 'object' ? text.body : (text ?? [])))).toEqual(
    versions,
  )
  // Inner tab 1 of the first tab is the basic version, the second in the list. Without versions,
  // both sides are undefined.
  const section = polishSection(result, options, { tab: 0, innerTab: 1 })
  expect(section?.field).toBe(versions[1])
})

// The tab is called 原文润色 when both `polish` and `base` are asked for, even if only one was
// written. A selection beyond the existing tabs falls back to the first: [1, 1] with a single
// version shows that version.
it.each<[string, string, [number, number], string]>([
  // requested, written, selected tabs: tabs | inner tabs | title → version shown
  ['polish', 'polish', [0, 0], '润色提升 | 润色提升 | 润色提升 → polish'],
  ['base', 'base', [0, 0], '基础矫正 | 基础矫正 | 基础矫正 → basePolish'],
  ['model', 'model', [0, 0], '习作升格 |  | 习作升格 → modelPolish'],

  ['polish base', 'polish base', [0, 0], '原文润色 | 润色提升 基础矫正 |  → polish'],
  ['polish base', 'polish base', [0, 1], '原文润色 | 润色提升 基础矫正 |  → basePolish'],
  ['polish model', 'polish model', [0, 0], '润色提升 习作升格 | 润色提升 |  → polish'],
  ['base model', 'base model', [0, 0], '基础矫正 习作升格 | 基础矫正 |  → basePolish'],
  ['base model', 'base model', [1, 0], '基础矫正 习作升格 | 基础矫正 |  → modelPolish'],
  [
    'polish base model',
    'polish base model',
    [1, 1],
    '原文润色 习作升格 | 润色提升 基础矫正 |  → modelPolish',
  ],

  // The requested versions differ from the written ones.
  ['polish base', 'polish', [0, 0], '原文润色 | 润色提升 | 润色提升 → polish'],
  ['polish model', 'model', [0, 0], '习作升格 |  | 习作升格 → modelPolish'],
  ['polish base', 'base', [0, 0], '原文润色 | 基础矫正 | 基础矫正 → basePolish'],
  ['polish', 'polish base model', [0, 0], '润色提升 | 润色提升 | 润色提升 → polish'],
  ['polish', 'base model', [0, 0], 'nothing'],
  ['', 'polish base model', [0, 0], 'nothing'],

  // The tabs selected for another essay.
  ['polish', 'polish', [1, 1], '润色提升 | 润色提升 | 润色提升 → polish'],
  ['base model', 'base model', [0, 1], '基础矫正 习作升格 | 基础矫正 |  → basePolish'],
])('asked for "%s", written "%s", selected %o: %s', (asked, written, selected, expected) => {
  const flags = (names: string) => ({
    polish: names.includes('polish'),
    basePolish: names.includes('base'),
    modelPolish: names.includes('model'),
  })
  // Versions that weren't written get an empty string, which replaces the text from `essay` and
  // counts as missing.
  const versions = Object.entries(flags(written)).map(([key, isThere]) => [key, isThere ? key : ''])
  const result = { ...essay('Chinese', 'Other', false), ...Object.fromEntries(versions) }
  const [tab, innerTab] = selected
  const section = polishSection(result, flags(asked), { tab, innerTab })
  const drawn =
    section &&
    `${section.tabs.join(' ')} | ${section.innerTabs.join(' ')} | ${section.title} → ${section.text}`
  expect(drawn ?? 'nothing').toBe(expected)
})

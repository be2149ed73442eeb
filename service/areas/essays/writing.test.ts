// @vitest-environment node
import { expect, it } from 'vitest'
import { polishKinds } from './polishKinds'
import { resultOf } from './result'
import { writings } from './sampleTexts'
import { translate } from './translate'
import { versionOf } from './writing'

// Checks each sample essay against what the code makes of it: the versions that versionOf derives,
// the notes and errors that must point into the pupil's text, and the translations.
it.each(Object.entries(writings))('%s is complete and consistent', (_, writing) => {
  const result = resultOf(writing, { grade: '', score: 100 })
  const pupil = versionOf(writing, 'pupil')
  const texts = [pupil, ...polishKinds.map(({ field }) => result[field]!)]
  expect(new Set(texts).size).toBe(4)
  // Any of these characters left over means that a correction or a translation mark was not
  // resolved.
  expect(texts.join()).not.toMatch(/[{|}=]/)

  const notes = result.paragraphCommentList!
  expect(notes).toHaveLength(writing.notes.length)
  for (const { paragraph } of notes) expect(pupil).toContain(paragraph)
  for (const [passage] of writing.errors) {
    // Apostrophes are straightened on both sides and a final full stop is dropped, so "It’s late."
    // is looked up as "It's late".
    expect(pupil.replace(/’/g, "'")).toContain(passage.replace(/[’]/g, "'").replace(/[。.]$/, ''))
  }

  const limit = writing.language === 'Chinese' ? 40 : 100
  const { center, sections } = writing.idea
  const lines = [center, ...sections.flatMap((s) => [s.title!, ...s.points!, s.suggestion!])]
  for (const line of lines) expect(line.length, line).toBeLessThanOrEqual(limit)

  if (writing.language === 'English') {
    for (const text of texts) {
      // translate returns '' when no known sentence shares more than half of its words, so this
      // catches a sentence without a translation.
      for (const { en, zh } of translate(text, writing)) expect(zh, en).not.toBe('')
    }
  }
})

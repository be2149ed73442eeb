/*
 * Reads the text files beside this module into one record of sample essays, synchronously and
 * once, while the module loads. readParts cuts a file into head values and named sections,
 * readWriting assigns these to the fields of an essay, and readIdea and readGuide shape the two
 * nested ones. A file that can't be read therefore already fails the import.
 */
import { readdirSync, readFileSync } from 'node:fs'
import type { WritingIdea } from '@/api/essays/essayResult'
import type { Writing, WritingGuide } from '@service/areas/essays/writing'

/**
 * Has to stand above writings, whose initial value is built by functions that use it.
 */
const folder = new URL('./', import.meta.url)

/** The essays of this folder, by the names of their files. */
export const writings: Record<string, Writing> = Object.fromEntries(
  readdirSync(folder)
    .filter((file) => file.endsWith('.txt'))
    .map((file) => [file.slice(0, -4), readWriting(file)]),
)

/**
 * A file begins with "name: value" lines, followed by sections under "# name" headings. Lists have
 * one entry a line; tables separate their fields with "|".
 */
function readWriting(file: string): Writing {
  // A missing section gives an empty text or list, but a missing head value is undefined: share
  // would become NaN, and without grades the next line throws.
  const { values, text, lines, rows } = readParts(file)
  // "4-6" becomes [4, 6]. Both ends must be written, even for a single grade.
  const [from, to] = values.grades.split('-').map(Number)
  return {
    pupil: values.pupil,
    language: values.language as Writing['language'],
    grades: [from, to],
    style: values.style,
    parts: values.parts?.split(' ') as Writing['parts'],
    share: Number(values.share),
    text: text('text'),
    upgraded: text('upgraded'),
    vocabulary: rows('vocabulary'),
    comments: lines('comments'),
    notes: lines('notes'),
    checks: rows('checks'),
    titles: lines('titles'),
    opening: text('opening'),
    ending: text('ending'),
    errors: rows('errors'),
    analysis: rows('analysis'),
    highlight: text('highlight'),
    advice: text('advice'),
    question: text('question'),
    exercises: rows('exercises'),
    idea: readIdea(text('idea')),
    guide: readGuide(values.guide ? readParts(`${values.guide}.txt`).text : text),
  }
}

function readParts(file: string) {
  // Only "# " at the start of a line begins a section, so the sign may occur within a text.
  const [head, ...parts] = readFileSync(new URL(file, folder), 'utf8').split(/^# /m)
  const texts = new Map(
    parts.map((part) => {
      // The name runs up to the first line break, so each heading needs one after it. The trim
      // removes that break from the content.
      const end = part.indexOf('\n')
      return [part.slice(0, end), part.slice(end).trim()]
    }),
  )
  const text = (name: string) => texts.get(name) ?? ''
  const lines = (name: string) => text(name).split('\n').filter(Boolean)
  return {
    values: Object.fromEntries(
      head
        .trim()
        .split('\n')
        .map((line) => line.split(': ')),
    ),
    text,
    lines,
    // Row is only a cast: "a | b" gives two fields whatever the caller's type asks for.
    rows: <Row extends string[]>(name: string) =>
      lines(name).map((line) => line.split('|').map((field) => field.trim()) as Row),
  }
}

/** The theme, then for each section a title, "-" points and a ">" suggestion. */
function readIdea(text: string): WritingIdea {
  // Blank lines separate the sections, so none may occur inside one. Lines after the title without
  // either mark are dropped, and only the first suggestion is kept.
  const [center, ...sections] = text.split('\n\n')
  const marked = (lines: string[], mark: string) =>
    lines.filter((line) => line.startsWith(mark)).map((line) => line.slice(mark.length))
  return {
    center,
    sections: sections.map((section) => {
      const [title, ...lines] = section.split('\n')
      const [suggestion = ''] = marked(lines, '> ')
      return { title, points: marked(lines, '- '), suggestion }
    }),
  }
}

/** Essays on the same question share one guide. */
function readGuide(text: (name: string) => string): WritingGuide {
  return {
    sampleEssay: text('guide: sample essay'),
    opening: text('guide: openings'),
    ending: text('guide: endings'),
    headline: text('guide: subjects'),
    word: text('guide: words'),
  }
}

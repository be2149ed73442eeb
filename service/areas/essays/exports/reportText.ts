/*
 * Lays out polished versions as report parts, either the plain text or the translated one. A
 * version with a stored structure is laid out part by part, like a letter; any other is split into
 * indented lines, of which the first may be taken as the title. The title is returned apart from
 * the parts, so that the caller can centre it or use it to name the report.
 */
import type { CorrectResult, StructuredText, TranslationSentence } from '@/api/essays/essayResult'
import { structureKey, type PolishKind } from '@service/areas/essays/polishKinds'
import type { ReportPart } from '@service/core/documents'

interface TitledText {
  /** Empty: the text has none. */
  title: string
  parts: ReportPart[]
}

/** A polished version, laid out for printing. */
export function versionForPaper(result: CorrectResult, kind: PolishKind): TitledText {
  const structured = result.polishStructure?.[structureKey(result, kind)]
  if (structured) return layOutParts(structured)
  const lines = (result[kind.field] ?? '').split('\n')
  // A short first line counts as a title only in Chinese and if more text follows: 14 characters
  // pass, 15 are a paragraph.
  const isTitled = result.zwType === 'Chinese' && lines.length > 1 && lines[0].length <= 14
  // shift must run before map, as it does in this order of properties; otherwise the title would
  // be printed again as a paragraph.
  return { title: isTitled ? lines.shift()! : '', parts: lines.map(indent) }
}

/** A polished version with a translation and the new words under each paragraph. */
export function translationForPaper(list: TranslationSentence[]): ReportPart[] {
  const paragraphs = new Map<number, TranslationSentence[]>()
  for (const sentence of list) {
    const { paragraphIndex } = sentence
    // Sentences with the same index are joined even if others stand between them; paragraphs keep
    // the order in which they first appear.
    paragraphs.set(paragraphIndex, [...(paragraphs.get(paragraphIndex) ?? []), sentence])
  }
  const words = list.flatMap(({ vocabularyList }) => vocabularyList ?? [])
  return [
    ...[...paragraphs.values()].flatMap((sentences) => [
      sentences.map(({ en }) => en).join(' '),
      sentences.map(({ zh }) => zh).join(''),
    ]),
    ...(words.length
      ? [
          { heading: '本篇生词' },
          {
            table: [
              ['生词', '原形', '词性', '释义'],
              ...words.map(({ word, lemma, pos, meaning }) => [word, lemma, pos, meaning]),
            ],
          },
        ]
      : []),
  ]
}

function layOutParts(text: StructuredText): TitledText {
  // A missing or empty part adds no line, so a text without a salutation starts directly with what
  // follows.
  const one = (part: string | null | undefined, lay: (line: string) => ReportPart) =>
    part ? part.split('\n').map(lay) : []
  const flush = (line: string) => line
  const atEnd = (line: string) => ({ line, at: 'end' as const })
  return {
    title: text.title ?? '',
    parts: [
      ...one(text.salutation, flush),
      ...one(text.greeting, indent),
      ...one(text.body, indent),
      ...one(text.blessingStart, indent),
      ...one(text.blessing, flush),
      ...one(text.closing, indent),
      ...one(text.signature, atEnd),
      ...one(text.date, atEnd),
    ],
  }
}

/** Two characters wide. */
export const indent = (line: string) => `\u3000\u3000${line}`

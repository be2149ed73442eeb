import type { RePolishType } from '@/api/essays/customPolish'
import { compare, comparePieces } from '@service/areas/essays/compare'
import { sentencesOf } from './sentences'
import { simplify } from './simplerWords'

interface Wanted {
  type: RePolishType
  require: string
  /** The pupil's text and the versions that stay nearer to it. */
  nearer: Record<RePolishType, string>
  /** Another first and another last paragraph that somebody wrote for this essay. */
  opening: string
  ending: string
}

type Change = (text: string, wanted: Wanted) => string

/** How a wish of the teacher changes a text, as far as simple rules can follow it. */
const wishes: Array<{ words: RegExp; change: Change }> = [
  { words: /改动|扩写|新增|保留|原句|原文/, change: stayNearer },
  { words: /结尾/, change: (text, { ending }) => replaceParagraph(text, -1, ending) },
  { words: /开头/, change: (text, { opening }) => replaceParagraph(text, 0, opening) },
  { words: /短|精简|简洁|删/, change: shorten },
  { words: /生僻|简单|口语|通俗|自然/, change: simplify },
]

export function revise(text: string, wanted: Wanted): string {
  const understood = wishes.filter(({ words }) => words.test(wanted.require))
  const revised = understood.reduce((result, { change }) => change(result, wanted), text)
  if (revised !== text) return revised
  // Nothing was understood, or nothing is left to do in that way.
  const others = wishes.slice(1).map(({ change }) => change(text, wanted))
  return others.find((other) => other !== text) ?? text
}

/** Takes back some of what polishing has changed or added. */
function stayNearer(text: string, { type, nearer }: Wanted): string {
  const other = nearer[type]
  if (type === 'Model') return other
  if (type === 'Base') {
    // Corrections stay; where the pupil only put it differently, it is the pupil's wording again.
    return compare(other, text)
      .map(({ type, source, target }) => (type === 'CHANGE' || !source ? target : source))
      .join('')
  }
  let changes = 0
  return comparePieces(piecesOf(other), piecesOf(text))
    .map(({ type, source, target }) => (type === 'EQUAL' || changes++ % 2 === 0 ? source : target))
    .join('')
}

const piecesOf = (text: string) =>
  text.split('\n').flatMap((line, index) => [...(index ? ['\n'] : []), ...sentencesOf(line)])

/** Leaves a sentence out of every longer paragraph, neither its first nor its last. */
function shorten(text: string): string {
  const lines = text.split('\n').map((line) => {
    const sentences = sentencesOf(line)
    const place = sentences.findLastIndex(
      (sentence, index) => index > 0 && index < sentences.length - 1 && !/[“”？]/.test(sentence),
    )
    return sentences.filter((_, index) => index !== place).join('')
  })
  return lines.join('\n')
}

/** Title, salutation and whatever closes a letter are shorter than any paragraph. */
const shortestParagraph = 20

function replaceParagraph(text: string, position: 0 | -1, paragraph: string): string {
  const lines = text.split('\n')
  const paragraphs = lines.filter((line) => line.length >= shortestParagraph)
  const place = lines.indexOf(paragraphs.at(position) ?? '')
  return place < 0 ? text : lines.with(place, paragraph).join('\n')
}

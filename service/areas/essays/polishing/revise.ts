import type { RePolishType } from '@/api/essays/customPolish'
import { compare, comparePieces } from '@service/areas/essays/compare'
import { sentencesOf } from './sentences'
import { simplify } from './simplerWords'

interface Requirement {
  type: RePolishType
  require: string
  /** For each version, the next one that is closer to the pupil's text. */
  nearer: Record<RePolishType, string>
  /** Alternative first and last paragraphs from the sample text. */
  opening: string
  ending: string
}

type Change = (text: string, requirement: Requirement) => string

/** Keywords in the teacher's requirement, and the change that each causes. */
const rules: Array<{ words: RegExp; change: Change }> = [
  { words: /改动|扩写|新增|保留|原句|原文/, change: revertSome },
  { words: /结尾/, change: (text, { ending }) => replaceParagraph(text, -1, ending) },
  { words: /开头/, change: (text, { opening }) => replaceParagraph(text, 0, opening) },
  { words: /短|精简|简洁|删/, change: shorten },
  { words: /生僻|简单|口语|通俗|自然/, change: simplify },
]

export function revise(text: string, requirement: Requirement): string {
  const matching = rules.filter(({ words }) => words.test(requirement.require))
  const revised = matching.reduce((result, { change }) => change(result, requirement), text)
  if (revised !== text) return revised
  // No keyword matched, or its rule changed nothing: another rule is applied.
  const others = rules.slice(1).map(({ change }) => change(text, requirement))
  return others.find((other) => other !== text) ?? text
}

/** Reverts some of the changes that polishing made. */
function revertSome(text: string, { type, nearer }: Requirement): string {
  const other = nearer[type]
  if (type === 'Model') return other
  if (type === 'Base') {
    // Keeps the corrections, and restores the pupil's text where it was only removed.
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

/** Removes one middle sentence from each longer paragraph. */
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

/** Titles, salutations and closings are shorter than this. */
const shortestParagraph = 20

function replaceParagraph(text: string, position: 0 | -1, paragraph: string): string {
  const lines = text.split('\n')
  const paragraphs = lines.filter((line) => line.length >= shortestParagraph)
  const place = lines.indexOf(paragraphs.at(position) ?? '')
  return place < 0 ? text : lines.with(place, paragraph).join('\n')
}

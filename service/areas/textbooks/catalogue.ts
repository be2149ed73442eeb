import { readFileSync } from 'node:fs'
import type { BlankMark } from '@/api/words/wordQuestions'

/** The word tables of a textbook, in the order of the codes that requests name them by. */
const tables = ['识字表', '写字表', '词语表', '读读写写'] as const

interface CatalogueText {
  id: string
  grade: string
  volume: string
  unit: string
  /** Senior high school has units only. */
  lesson?: string
  name: string
  content: string
  /** The words of each table. A word is in one table only. */
  words: string[][]
  /** What pupils learn by heart. */
  textMark: BlankMark[]
}

interface Volume {
  grade: string
  volume: string
  texts: CatalogueText[]
}

/**
 * The Chinese textbooks. In the file, "@" begins a volume, "##" a unit and "#" a text. The word
 * tables and the parts to learn by heart come before the text itself.
 */
export const volumes: Volume[] = readFileSync(new URL('textbooks.txt', import.meta.url), 'utf8')
  .split(/^@ /m)
  .slice(1)
  .map((part) => {
    const [title, ...units] = part.split(/^## /m)
    const [grade, volume] = title.trim().split(' ')
    const texts = units.flatMap((unitPart) => {
      const [unit, ...texts] = unitPart.split(/^# /m)
      return texts.map((text) => ({ unit: unit.trim(), ...readText(text) }))
    })
    const numbered = texts.map((text, index) => {
      const lesson = grade === '高中' ? undefined : `第${index + 1}课`
      return { ...text, id: `${grade}${volume}${index + 1}`, grade, volume, lesson }
    })
    return { grade, volume, texts: numbered }
  })

export const findVolume = (grade: unknown, volume: unknown) =>
  volumes.find((entry) => entry.grade === grade && entry.volume === volume)

export const catalogueTexts = new Map(
  volumes.flatMap(({ texts }) => texts).map((text) => [text.id, text]),
)

function readText(part: string) {
  const [name, ...lines] = part.trim().split('\n')
  const lists = new Map<string, string[]>()
  while (/^(识字表|写字表|词语表|读读写写|默写) /.test(lines[0])) {
    const [list, ...entries] = lines.shift()!.split(' ')
    lists.set(list, entries)
  }
  const content = lines.join('\n')
  const textMark = (lists.get('默写') ?? []).map((text) => {
    const start = content.indexOf(text)
    return { start, end: start + text.length, text }
  })
  return { name, content, textMark, words: tables.map((table) => lists.get(table) ?? []) }
}

import { readFileSync } from 'node:fs'
import type { EnWordInfo } from '@/api/words/englishWords'

interface Unit {
  id: string
  name: string
  words: EnWordInfo[]
}

const read = (file: string) => readFileSync(new URL(file, import.meta.url), 'utf8')

/**
 * The English textbooks. In the file, "@" begins a volume, after its type and version, and "##" a
 * unit. A type may have no versions.
 */
export const volumes = read('textbooks.txt')
  .split(/^@ /m)
  .slice(1)
  .map((part) => {
    const [title, ...units] = part.split(/^## /m)
    const [type, version = '', name = ''] = title.trim().split(' | ')
    const id = `${type}${version}${name}`
    return { id, type, version, name, units: units.map((unit) => readUnit(id, unit)) }
  })

function readUnit(volumeId: string, part: string): Unit {
  const [name, ...lines] = part.trim().split('\n')
  return { id: `${volumeId}${name}`, name, words: lines.map(readWord) }
}

/** "tall | adj. | /tɔːl/ | 高的；高大的". Phrases have no word class and no phonetic. */
function readWord(line: string): EnWordInfo {
  const [word, partOfSpeech, phonetic, meanings] = line.split('|').map((field) => field.trim())
  return {
    word,
    translations: meanings.split('；').map((translation) => ({
      translation,
      ...(partOfSpeech && { partOfSpeech }),
    })),
    pronunciations: phonetic ? [{ phonetic }] : null,
  }
}

const words = [
  ...volumes.flatMap(({ units }) => units.flatMap((unit) => unit.words)),
  ...read('moreWords.txt').trim().split('\n').map(readWord),
]
const dictionary = new Map(words.map((entry) => [entry.word, entry]))

export function lookUp(word: string): EnWordInfo {
  const known = dictionary.get(word.toLowerCase())
  return known ? { ...known, word } : { word, translations: [], pronunciations: [] }
}

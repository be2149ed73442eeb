/*
 * Answers questions about the textbook catalogue, from volumes down to single words. The app first
 * chooses a volume, then gets its units or passages, and finally requests words by the ids of
 * texts. For words, wordsOf collects the chosen tables, and draw optionally picks a random part of
 * them. The catalogue is only read, never changed.
 */
import type { TextbookPassage, WordDraw } from '@/api/words/textbooks'
import type { WithBody } from '@service/core/http/declaredCalls'
import { listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { withPinyin } from '@service/school/pinyin'
import { route } from '@service/school/route'
import { catalogueTexts, findVolume, volumes } from './catalogue'

const path = '/user/zc/textbook'

export const textbookRoutes = [
  route('POST', `${path}/volumeListByGrade`, ({ body }) =>
    volumes.filter(({ grade }) => grade === body.grade).map(({ volume }) => ({ volume })),
  ),

  route('POST', `${path}/unitList`, ({ body }) => {
    // An unknown grade or volume gives an empty list, not a refusal.
    const texts = findVolume(body.grade, body.volume)?.texts ?? []
    // A set keeps the order of first insertion, so units stay in book order.
    return [...new Set(texts.map(({ unit }) => unit))].map((unit) => ({
      unit,
      textList: texts
        .filter((entry) => entry.unit === unit)
        .map(({ id, name, words: [know, write, ciyu, readAndWrite] }) => ({
          id,
          textName: name,
          knowWordCount: know.length,
          newWordCount: write.length,
          ciyuCount: ciyu.length,
          readAndWriteCount: readAndWrite.length,
        })),
    }))
  }),

  route('POST', `${path}/textList`, ({ body }) =>
    (findVolume(body.grade, body.volume)?.texts ?? []).map(
      ({ id, name, lesson, content, textMark }): TextbookPassage => ({
        id,
        name,
        lesson,
        content,
        ...(textMark.length && { textMark }),
      }),
    ),
  ),

  route('POST', `${path}/textWords`, ({ body }) => {
    const lessons = wordsOf(body)
    if (!lessons.some(({ words }) => words.length)) throw new Refusal(400, '请选择课文和词表')
    // Undefined means that nothing was drawn and every word is sent.
    const drawn = body.selectType === 1 ? draw(lessons, Number(body.selectNum)) : undefined
    // Deleting from the drawn set succeeds once per word, so a word that occurs in two texts is
    // sent with the first one only. Texts left without words are dropped.
    return lessons
      .map(({ textName, words }) => ({
        textName,
        wordList: words.filter((word) => !drawn || drawn.delete(word)).map(withPinyin),
      }))
      .filter(({ wordList }) => wordList.length)
  }),
]

interface LessonWords {
  textName: string
  words: string[]
}

/** The words of the chosen texts, from the chosen tables. */
function wordsOf({ textIds, wordTypes }: WithBody<WordDraw>['body']): LessonWords[] {
  const types = listOf(wordTypes)
  return listOf(textIds).flatMap((id) => {
    const found = catalogueTexts.get(text(id))
    if (!found) return []
    // Codes start at 1 and indexes at 0: types 1 and 3 take the tables at 0 and 2.
    const words = found.words.filter((_, index) => types.includes(index + 1)).flat()
    return [{ textName: found.name, words }]
  })
}

/** Different words at random, as many as there are. */
function draw(lessons: LessonWords[], count: number): Set<string> {
  const words = [...new Set(lessons.flatMap(({ words }) => words))]
  const drawn = new Set<string>()
  // Each pick leaves the pool, so the loop also ends when count exceeds the words. A count that is
  // not a number draws nothing.
  while (drawn.size < count && words.length) {
    drawn.add(words.splice(Math.floor(Math.random() * words.length), 1)[0])
  }
  return drawn
}

/*
 * Stores a sheet of 500 words on the local server, opens its word list in the phone's browser and
 * times three taps in a row. The first opens the sheet, the second shows the text of one
 * character, and the third switches the exercise type. Each tap starts from the screen that the
 * one before it left, so their order is part of the measurement.
 */
import { addWordQuestion } from '@service/areas/wordQuestions/records'
import { sampleWordQuestions } from '@service/areas/wordQuestions/samples'
import type { PyWordQuestion } from '@/api/words/wordQuestions'
import { sampleAccounts } from '@service/school/samples'
import type { LocalServer } from '@service/server'
import { installTimersIn, timeTap } from './paintTimes'
import { waitForFiles } from './phone'
import type { Section } from './section'

const wordCount = 500

const next = { selector: 'footer button', text: '下一步' }
/**
 * First the sign that the sheet is open, then the thing to tap.
 */
const cell = { selector: '#page0line1word0char0' }
const otherType = { selector: 'footer button', text: '看词语写拼音' }

export const sheet: Section = {
  description: `a pinyin sheet of ${wordCount} words is opened from its word list, and changed`,
  runs: 5,
  async measure(phone) {
    const { page, server } = phone
    const id = addLongSheet(server)
    await installTimersIn(phone)
    await page.goto(`${server.url}/pages/zc/chinese/pyToWord/wordSelect?zcId=${id}&type=PyToWord`)
    await page.getByText(`总 ${wordCount} 字词`).waitFor()
    await waitForFiles(page)

    // Properties are evaluated from top to bottom, so the taps happen in this order. The last one
    // watches the second word, because the first word's character shows already.
    return {
      'sheet opened, ms': await timeTap(phone, next, cell),
      'character revealed, ms': await timeTap(phone, cell, { selector: `${cell.selector} text` }),
      // All words then show their characters.
      'other exercise type, ms': await timeTap(phone, otherType, {
        selector: '#page0line1word1char0 text',
      }),
    }
  },
  targets: [
    { label: 'sheet opened, ms', value: (ms) => ms['sheet opened, ms'], atMost: 1000 },
    { label: 'character revealed, ms', value: (ms) => ms['character revealed, ms'], atMost: 100 },
  ],
}

/** The words of the sample sheet, over and over, in lessons of twenty. */
function addLongSheet(server: LocalServer): string {
  const sample = sampleWordQuestions(server).spellings.record as PyWordQuestion
  const words = sample.content.flatMap(({ wordList }) => wordList)
  // 500 / 20 makes 25 lessons, and the index wraps round the sample: with 30 words, `lesson` 3 and
  // `word` 5 give 65 % 30 = 5. A `wordCount` that is no multiple of 20 would be cut to whole
  // lessons and fall short of the total that `measure` waits for.
  const lessons = Array.from({ length: wordCount / 20 }, (_, lesson) => ({
    textName: `第${lesson + 1}课`,
    wordList: Array.from({ length: 20 }, (_, word) => words[(20 * lesson + word) % words.length]),
  }))
  const { teacher } = sampleAccounts(server)
  return addWordQuestion({ ...server, teacher }, 'pyWord', { ...sample, content: lessons }).id
}

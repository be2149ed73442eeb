/*
 * Measures the time from a tap on one character in the middle of a long passage until the blank
 * made of it is painted. The passage of a sample sheet is lengthened on the server before the page
 * loads it, and the tap waits until the character is there and the files have arrived.
 */
import type { TextBlankQuestion } from '@/api/words/wordQuestions'
import { sampleWordQuestions } from '@service/areas/wordQuestions/samples'
import type { LocalServer } from '@service/server'
import { installTimersIn, timeTap } from './paintTimes'
import { waitForFiles } from './phone'
import type { Section } from './section'

const characters = 2000
const tapped = { selector: `#TextParagraph0mark${characters / 2}` }
/**
 * Matches only once the tapped character has an element inside it, which is how the new blank is
 * recognised.
 */
const blank = { selector: `${tapped.selector} > *` }

export const passage: Section = {
  description: `a character is tapped in a passage of ${characters}, to make a blank of it`,
  runs: 5,
  async measure(phone) {
    const { page, server } = phone
    const id = lengthenPassage(server)
    // Must come before the page is opened, as an init script only runs in pages loaded after it
    // was added.
    await installTimersIn(phone)
    await page.goto(`${server.url}/pages/zc/chinese/textBlank/showPage?id=${id}`)
    await page.locator(tapped.selector).waitFor()
    await waitForFiles(page)
    return { 'tap, ms': await timeTap(phone, tapped, blank) }
  },
  targets: [{ label: 'tap, ms', value: (ms) => ms['tap, ms'], atMost: 100 }],
}

/** Gives the id of a sample sheet that now has one long passage. */
function lengthenPassage(server: LocalServer): string {
  const { id, record } = sampleWordQuestions(server).spring
  const [first] = (record as TextBlankQuestion).content
  const paragraph = `${'春天来了，小路两旁的柳树抽出了嫩绿的新芽。'.repeat(8)}\n`
  // A paragraph has 8 × 21 characters and a line break, 169 in all, so 2000 characters are 11
  // whole paragraphs and 141 characters of a twelfth. The repeat makes far more than needed, and
  // the slice sets the exact length.
  first.text = paragraph.repeat(characters).slice(0, characters)
  return id
}

import { getPinyin } from '@/api/words/pinyin'
import type { BlankMark, Passage, TextBlankQuestion } from '@/api/words/wordQuestions'
import { withLoading } from '@/platform/dialogs'
import { useBusy } from '@/utils/page/useBusy'
import { blankStarts, runAround, tapCharacter } from './blanks'

/** Changes the blanks of a sheet, and asks for their pinyin where it is shown. */
export function useBlanks() {
  const { run } = useBusy()

  /** A character whose request fails gets no blank, or loses its old pinyin. */
  const askForPinyin = (ask: () => Promise<unknown>) => run(() => withLoading('生成拼音中……', ask))

  function tap(passage: Passage, position: number, config: TextBlankQuestion['config']) {
    const { text } = passage
    const { marks, hidden } = tapCharacter(text, passage.textMark, position, config.type === 1)
    passage.textMark = marks
    const blanks = hidden.map((start) => ({ start, end: start + 1, text: text[start] }))
    if (!config.showPy) return void passage.textMark.push(...blanks)
    if (!blanks.length) return
    const { start, end } = runAround(text, position)
    return askForPinyin(async () => {
      const syllables = await syllablesOf(text.slice(start, end))
      const add = (blank: BlankMark) =>
        addWithPinyin(passage, blank, syllables[blank.start - start])
      await Promise.allSettled(blanks.map(add))
    })
  }

  /** After an edit: a blank whose character was typed over takes the new one and its pinyin. */
  function correct(passages: Passage[]) {
    const silent: BlankMark[] = []
    for (const { title, titleMark, text, textMark } of passages) {
      silent.push(...correctMarks(title, titleMark), ...correctMarks(text, textMark))
    }
    if (silent.length) return askForPinyin(() => Promise.allSettled(silent.map(addPinyin)))
  }

  return { tap, correct }
}

/** How each character of a run is read there; none if the reply doesn't tell. */
async function syllablesOf(text: string): Promise<string[]> {
  const words = await getPinyin(text).catch(() => [])
  const syllables = words
    .map(({ pinyin }) => pinyin)
    .join(' ')
    .match(/\S+/g)
  return syllables?.length === text.length ? syllables : []
}

async function addWithPinyin(passage: Passage, blank: BlankMark, syllable?: string) {
  const pinyin = syllable ?? (await getPinyin(blank.text))[0].pinyin
  const { text, textMark } = passage
  const isUnchanged = text[blank.start] === blank.text
  if (isUnchanged && !blankStarts(text, textMark).has(blank.start)) {
    textMark.push({ ...blank, pinyin })
  }
}

/** Returns the marks that have lost their pinyin, because it was that of another character. */
function correctMarks(text: string, marks: BlankMark[]): BlankMark[] {
  return marks.filter((mark) => {
    const covered = text.slice(mark.start, mark.end)
    if (!covered || covered === mark.text) return false
    mark.text = covered
    const hadPinyin = Boolean(mark.pinyin)
    delete mark.pinyin
    return hadPinyin
  })
}

async function addPinyin(mark: BlankMark) {
  const { text } = mark
  const [{ pinyin }] = await getPinyin(text.replace(/\P{Script=Han}/gu, ''))
  if (mark.text === text) mark.pinyin = pinyin
}

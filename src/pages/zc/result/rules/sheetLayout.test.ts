/*
 * Checks the geometry of the drawn sheet, and how drawn words lead back to the record. Pictures of
 * 1080 by 1500 are laid out 360 wide, so every stored length is divided by three before it is
 * compared. The tests pass from whole pages to the marks in a word, then to changing and tapping
 * words.
 */
import { describe, expect, it } from 'vitest'
import type { MarkedWord, PictureBox, WordVerdict } from '@/api/words/wordResults'
import { layOutSheet, setVerdict, verdictOf, wordAt } from './sheetLayout'

const box = (left: number, top: number, width: number, height: number): PictureBox => ({
  left,
  top,
  width,
  height,
})

/**
 * The marks share one place, which scales to 20 by 20 at (110, 205).
 */
const word = (name: string, location: PictureBox | null, ...verdicts: WordVerdict[]) => ({
  word: name,
  location,
  markLocation: verdicts.map((rightType) => ({ rightType, zcLocation: box(330, 615, 60, 60) })),
})

function layOut(...pages: MarkedWord[][]) {
  const picture = { imgUrl: 'a.jpg', imgW: 1080, imgH: 1500 }
  return layOutSheet({ userImgAnswerList: pages.map(() => picture), userWordList: pages }, 360)
}

/**
 * Scales to 40 by 30 at (100, 200), so the mark's place lies at (10, 5) within it.
 */
const place = box(300, 600, 120, 90)

it('draws a picture and its words in the width of the screen', () => {
  const [first, second] = layOut([word('海浪', place)], [word('沙滩', place)])
  expect(first).toMatchObject({ top: 0, height: 500 })
  expect(second).toMatchObject({ top: 500, height: 500 })
  expect(second.words[0].box).toEqual(box(100, 200, 40, 30))
})

describe('marks', () => {
  const cross = { isRight: false, box: box(10, 5, 20, 20) }
  // A third of 60 is 20, and the tick's width is 20 / 1.5 = 13.33, so its left is 40 + 5 - 13.33 =
  // 31.67.
  const tick = {
    isRight: true,
    box: expect.objectContaining({ left: expect.closeTo(40 + 5 - 20 / 1.5) }),
  }
  it.each<[string, WordVerdict[], unknown[]]>([
    ['a cross at its own place', [2], [cross]],
    ['a tick at the corner of the word', [1], [tick]],
    ['one for each mark', [1, 1], [tick, tick]],
    ['none for an unanswered word', [0], []],
    ['none without marks', [], []],
  ])('%s', (_, verdicts, marks) => {
    expect(layOut([word('海浪', place, ...verdicts)])[0].words[0].marks).toEqual(marks)
  })

  it('has a cross over the word when its place is missing', () => {
    const unplaced = { word: '海浪', location: place, markLocation: [{ rightType: 2 as const }] }
    expect(layOut([unplaced])[0].words[0].marks[0].box).toEqual(box(0, 0, 40, 30))
  })

  it('has a smaller tick, on the bottom edge of the word', () => {
    const { box: tickBox } = layOut([word('海浪', place, 1)])[0].words[0].marks[0]
    expect(tickBox.height).toBeCloseTo(13.33)
    expect(tickBox.top + tickBox.height).toBe(30)
  })
})

// A drawn index differs from the stored one as soon as a word has no location, so changes must go
// through `stored`.
it('ties each drawn word to its stored one, past those that were not found', () => {
  const stored = [
    word('标题', null),
    word('海浪', place, 1),
    word('贝壳', null),
    word('灯塔', place, 1, 2),
  ]
  const [{ words }] = layOut(stored)
  expect(words.map((drawn) => drawn.stored.word)).toEqual(['海浪', '灯塔'])
  setVerdict(words[1].stored, 0)
  expect(stored.map((entry) => entry.markLocation.map(({ rightType }) => rightType))).toEqual([
    [],
    [1],
    [],
    [0, 0],
  ])
  expect(stored.map(verdictOf)).toEqual([undefined, 1, undefined, 0])
})

// The words span 100 to 140 and 180 to 220 across, and 200 to 230 down. A tap at 155 is 15 from
// the first and 25 from the second; at y 300 it is 70 away, beyond the reach of 22.
it.each([
  ['on the second word', 190, 210, 1],
  ['between them, nearer to the first', 155, 210, 0],
  ['below the second', 190, 245, 1],
  ['far from both', 190, 300, -1],
])('takes a tap %s for the word that is meant', (_, x, y, index) => {
  const [page] = layOut([word('海浪', place), word('沙滩', box(540, 600, 120, 90))])
  expect(wordAt(page, x, y, 22)).toBe(index)
})

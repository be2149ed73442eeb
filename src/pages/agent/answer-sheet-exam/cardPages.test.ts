/*
 * Tests how page counts and angles are read from loose input, and how photos fill the slots of a
 * card. Both slot tests build a card of their own, so they share no state.
 */
import { expect, it } from 'vitest'
import { normalizeOrientation, pageCountOf, useCardPages } from './cardPages'

// The largest count wins: 2 in all, four listed pages and "3" in the query give 4. Values such as
// -1, null and "two" count as 0, and the result is at least 1.
it.each([
  [{}, '', 1],
  [{}, '3', 3],
  [{ totalPages: 2, pages: [{}, {}, {}, {}] }, '3', 4],
  [{ templateJson: { totalPages: 5 }, pageCount: 2 }, '-1', 5],
  [{ templateJson: { pages: [{}, {}] }, totalPages: null }, 'two', 2],
])('the card %j, opened with %j, has %i pages', (template, countInQuery, count) => {
  expect(pageCountOf(template, countInQuery)).toBe(count)
})

// Halves round upwards: 45 / 90 = 0.5 gives one turn, while -0.5 gives -0. Adding 4 before the
// last remainder makes that a plain 0, which `toBe` tells apart from -0.
it.each([
  [45, 90],
  [-45, 0],
  [135, 180],
  [315, 0],
  [-90, 270],
  [1e9 * 360 + 90, 90],
  ['90', 0],
  [undefined, 0],
])('an angle of %s is shown as %i', (angle, shown) => {
  expect(normalizeOrientation(angle)).toBe(shown)
})

function cardOf(count: number) {
  const card = useCardPages()
  card.buildPageSlots(count)
  return card
}

it('puts each photo where it belongs, and goes on to the first page without one', () => {
  const { slots, currentPage, isComplete, placePhoto } = cardOf(3)
  expect(placePhoto('b', { pageNo: 2, orientationAngle: 45 })).toEqual({
    isTaken: true,
    notice: '已采集第2页（方向偏了90°，已自动转正）',
  })
  expect(currentPage.value).toBe(1)
  expect(placePhoto('a', { detectedPageNo: 1 }).notice).toBe('已采集第1页')
  expect([currentPage.value, isComplete.value]).toEqual([3, false])
  // Neither an unknown page nor one that the card lacks.
  expect(placePhoto('c', { pageNo: 7 }).isTaken).toBe(true)
  // Page 7 is beyond the three slots, so "c" went to the current page, 3.
  expect(slots.value.map(({ photo }) => photo)).toEqual(['a', 'b', 'c'])
  expect([currentPage.value, isComplete.value]).toEqual([3, true])
})

it('keeps the earlier photo of a page until it is removed', () => {
  const { slots, currentPage, placePhoto, emptyPage } = cardOf(2)
  placePhoto('first', { pageNo: 1 })
  expect(placePhoto('again', { pageNo: 1 })).toEqual({
    isTaken: false,
    notice: '第1页已经拍摄，请先删除原照片',
  })
  // The first photo had moved the current page to 2; the refusal moves it back to 1, the page in
  // question.
  expect([slots.value[0].photo, currentPage.value]).toEqual(['first', 1])
  expect(emptyPage(1)).toBe('first')
  expect(placePhoto('again', {}).isTaken).toBe(true)
  // 1.5 lies between 1 and 2 and passes the range check, but no slot has that number.
  expect(placePhoto('half', { pageNo: 1.5 }).notice).toBe('识别到的页码超出当前答题卡范围')
})

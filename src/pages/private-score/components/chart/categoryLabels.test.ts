/*
 * Checks which categories get a label, how much room each label has, and how its text is broken
 * into lines. The functions take plain numbers and a measuring function, so no canvas is needed.
 */
import { describe, expect, it } from 'vitest'
import { categoryLabels, labelInterval, labelLines } from './categoryLabels'
import { withDefaultConfig, type XAxisConfig } from './chartConfig'
import { noZoom } from './zoom'

const configOf = (xAxisConfig: Partial<XAxisConfig>) =>
  withDefaultConfig({ xAxisConfig }).xAxisConfig

describe('the interval between labels', () => {
  // A spacing must exceed a threshold: 30 pixels no longer count as more than 30, so the number of
  // categories decides, as in ceil(13 / 10) = 2 for auto.
  it.each([
    ['auto', 24, [90, 60, 40, 20], [1, 2, 3, 4]],
    ['auto', 13, [30], [2]],
    ['auto', 8, [30], [2]],
    ['auto', 7, [30], [1]],
    ['sparse', 24, [90, 60, 40, 20], [1, 3, 5, 5]],
    ['sparse', 13, [30], [2]],
    ['sparse', 4, [30], [3]],
    ['dense', 24, [60, 30, 20], [1, 2, 2]],
    ['dense', 16, [20], [2]],
    ['dense', 12, [20], [1]],
  ] as const)('%s, %i categories, %j pixels apart', (labelDensity, count, spacings, intervals) => {
    const config = configOf({ labelDensity })
    expect(spacings.map((spacing) => labelInterval(count, spacing, config))).toEqual(intervals)
    expect(labelInterval(count, 20, { ...config, showAllLabels: true })).toBe(1)
  })
})

it('places the labels between their neighbours, and leaves out those beside the plot', () => {
  const canvas = { width: 400, height: 200 }
  const plot = { left: 50, top: 20, width: 300, height: 150 }
  const config = configOf({ formatter: (label, index) => `${label}${index}` })
  const labels = (count: number, scale = 1) =>
    categoryLabels(Array(count).fill('第'), canvas, plot, { ...noZoom, scale }, config)

  expect(labels(1)).toEqual([])
  // Halfway between 50 and 200 is 125, and the gap of 3 on both sides gives 122 and 128.
  expect(labels(3)).toEqual([
    { text: '第0', x: 50, from: 3, to: 122 },
    { text: '第1', x: 200, from: 128, to: 272 },
    { text: '第2', x: 350, from: 278, to: 397 },
  ])
  // Doubled around the middle, the outer labels lie at -100 and 500, more than 20 pixels beside
  // the plot.
  expect(labels(3, 2).map(({ x }) => x)).toEqual([200])
  // The last one is always there.
  expect(labels(9).map(({ text }) => text)).toEqual(['第0', '第3', '第6', '第8'])
})

// A width of 3 would leave 试 alone, so 期中考试 breaks after two characters.
it.each([
  ['期中考试', 4, '期中考试'],
  ['第一单元测试', 4, '第一单元/测试'],
  ['期中考试', 3, '期中/考试'],
  ['八年级上册第一单元测试', 4, '八年级上/册第一…'],
  ['第12单元测试', 3, '第12/单元…'],
  ['2026年', 2, '20/26'],
  ['第一...', 2, '第一/…'],
  ['第一单元', 1, '第/一'],
  ['上学期\n期中考试', 3, '上学期/期中…'],
])('writes %j in the width of %i characters', (text, width, lines) => {
  expect(labelLines(text, width, (text) => text.length).join('/')).toBe(lines)
})

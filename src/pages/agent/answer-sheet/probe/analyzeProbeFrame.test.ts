import { expect, it } from 'vitest'
import { firstView, judgeView } from '@/pages/agent/answer-sheet/autoScan'
import { analyzeProbeFrame } from './analyzeProbeFrame'

const [width, height] = [400, 520]

interface View {
  /** The marks on the card; no card without. */
  marks?: number[]
  /** In pixels. */
  x?: number
  y?: number
  /** Of the room; 1 when the card was laid down. */
  light?: number
}

/** A card on a wooden table, with the noise of a camera. */
function film({ marks, x = 0, y = 0, light = 1 }: View) {
  const pixels = new Uint8ClampedArray(width * height * 4)
  const fill = (left: number, top: number, wide: number, high: number, brightness: number) => {
    for (let row = Math.max(0, top); row < Math.min(height, top + high); row += 1) {
      for (let column = Math.max(0, left); column < Math.min(width, left + wide); column += 1) {
        const grain = ((row * 31 + column * 17 + x) % 13) - 6
        pixels.fill(
          brightness * light + grain,
          (row * width + column) * 4,
          (row * width + column) * 4 + 3,
        )
      }
    }
  }
  fill(0, 0, width, height, 110)
  if (marks) fill(40 + x, 30 + y, 320, 452, 225)
  marks?.forEach((option, question) => {
    fill(70 + x + option * 60, 130 + y + question * 30, 40, 16, 40)
  })
  return analyzeProbeFrame(pixels, width, height)
}

const first = [0, 3, 1, 2, 2, 0, 1, 3, 1, 0]
const second = [2, 1, 1, 0, 3, 3, 1, 2, 0, 0]

it('tells a card that is laid, held, swapped and taken away', () => {
  const views: View[] = [
    {},
    // It slides to its place, then is held in a hand that trembles while a cloud passes.
    { marks: first, y: 300 },
    { marks: first, x: -40 },
    { marks: first, x: -20 },
    { marks: first },
    { marks: first, x: 2, y: -1 },
    { marks: first, x: 1, light: 0.96 },
    { marks: first, x: 3, light: 0.92 },
    { marks: first, x: 1 },
    // The next one lies in the same place at once.
    { marks: second, x: 1 },
    { marks: second, x: 2 },
    { marks: second, x: 1, y: 1 },
    { marks: second, x: 1 },
    { marks: second, x: 2 },
    // Taken away, and nothing follows.
    {},
    {},
    {},
    {},
  ]
  let state = firstView
  const verdicts = views.map((view) => {
    const verdict = judgeView(state, film(view))
    state = verdict.state
    return verdict.isSent
  })
  expect(verdicts.flatMap((isSent, view) => (isSent ? [view] : []))).toEqual([6, 11])
})

it('measures paper and ink', () => {
  const { paperRatio, inkRatio } = film({ marks: first })
  expect(paperRatio).toBeCloseTo((320 * 452 - 10 * 40 * 16) / (width * height), 2)
  expect(inkRatio).toBeCloseTo((10 * 40 * 16) / (width * height), 2)
  expect(film({})).toMatchObject({ paperRatio: 0, inkRatio: 0 })
})

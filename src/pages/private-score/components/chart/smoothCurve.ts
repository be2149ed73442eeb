import type { Point } from './plot'

export interface CurveSegment {
  /** The control points. */
  first: Point
  second: Point
  end: Point
}

/** The Bézier segments from each point to the next. Two points are joined by a straight line. */
export function smoothCurve(points: Point[]): CurveSegment[] {
  const at = (index: number) => points[Math.min(points.length - 1, Math.max(0, index))]
  const beside = (point: Point, from: Point, to: Point): Point => ({
    x: point.x + (to.x - from.x) / 6,
    y: point.y + (to.y - from.y) / 6,
  })
  return points.slice(1).map((end, index) => ({
    first: beside(at(index), at(index - 1), end),
    second: beside(end, at(index + 2), at(index)),
    end,
  }))
}

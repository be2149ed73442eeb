/** A rectangle, in fractions of a picture (0 to 1) or in screen pixels. */
export interface Frame {
  x: number
  y: number
  width: number
  height: number
}

/** The same area of a picture after the picture is rotated clockwise. */
export function rotateFrame(frame: Frame, degrees: number): Frame {
  let turned = frame
  for (let turns = ((degrees / 90) % 4) + 4; turns % 4 > 0; turns -= 1) {
    const { x, y, width, height } = turned
    turned = { x: 1 - y - height, y: x, width: height, height: width }
  }
  return turned
}

/** A moved frame keeps its size; a resized one is cut off at the edge. */
export function clampFrame(frame: Frame, edge: Frame, isMoved: boolean): Frame {
  const between = (least: number, value: number, most: number) =>
    Math.min(Math.max(value, least), most)
  const right = edge.x + edge.width
  const bottom = edge.y + edge.height
  if (isMoved) {
    return {
      ...frame,
      x: between(edge.x, frame.x, right - frame.width),
      y: between(edge.y, frame.y, bottom - frame.height),
    }
  }
  const x = between(edge.x, frame.x, right)
  const y = between(edge.y, frame.y, bottom)
  return {
    x,
    y,
    width: between(x, frame.x + frame.width, right) - x,
    height: between(y, frame.y + frame.height, bottom) - y,
  }
}

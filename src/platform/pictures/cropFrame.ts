/** A rectangle in parts of a picture, from 0 to 1, or in pixels of the screen. */
export interface Frame {
  x: number
  y: number
  width: number
  height: number
}

/** The same part of a picture, once the picture has been turned clockwise. */
export function turnFrame(frame: Frame, degrees: number): Frame {
  let turned = frame
  for (let turns = ((degrees / 90) % 4) + 4; turns % 4 > 0; turns -= 1) {
    const { x, y, width, height } = turned
    turned = { x: 1 - y - height, y: x, width: height, height: width }
  }
  return turned
}

/** A frame that was moved stays whole, one that was pulled larger ends at the edge. */
export function keepWithin(frame: Frame, edge: Frame, isMoved: boolean): Frame {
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

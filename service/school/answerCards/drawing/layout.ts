/** What a test card says: its QR code stands in for the marks that the real service reads. */
export interface CardContent {
  studentNo: string
  /** From 1. */
  page: number
  /** Letters, question after question; empty where nothing is marked. */
  answers: string[]
}

/** Capitals, digits and these marks make the smallest codes. */
export const codeOf = ({ studentNo, page, answers }: CardContent) =>
  `CARD:${studentNo}:${page}:${answers.join('.')}`

export function contentOf(code: string): CardContent | undefined {
  const [, studentNo, page, answers] = /^CARD:(\w*):(\d+):([A-Z.]*)$/.exec(code) ?? []
  return page ? { studentNo, page: Number(page), answers: answers.split('.') } : undefined
}

/** Of an A4 page, whose width is 1000. */
export const card = {
  width: 1000,
  height: 1414,
  margin: 40,
  mark: 34,
  code: { left: 680, top: 90, size: 250 },
}

const columns = 2
const grid = { left: 80, top: 400, width: 840, height: 930 }

/** The row of marks for the question at this place in the list. */
export function questionBox(index: number, count: number) {
  const rows = Math.max(10, Math.ceil(count / columns))
  const [width, height] = [grid.width / columns, grid.height / rows]
  const left = grid.left + Math.floor(index / rows) * width
  return { left, top: grid.top + (index % rows) * height, width, height }
}

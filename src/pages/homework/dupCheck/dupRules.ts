import type {
  DupCheckResult,
  DupGroup,
  DupLevel,
  DupPair,
  DupRange,
} from '@/api/homework/duplicates'

/** Which essays were not compared, and why; empty when all were. */
export function leftOutText({
  unCorrectedCount,
  archivedCount,
  invalidCount,
}: DupCheckResult): string {
  const parts = [
    [unCorrectedCount, '篇未批改完成'],
    [archivedCount, '篇已归档'],
    [invalidCount, '篇内容为空或过短'],
  ].flatMap(([count, reason]) => (count ? `${count} ${reason}` : []))
  return parts.length ? `未参与：${parts.join('，')}` : ''
}

/** With one essay missing, there is nothing to compare. */
export const wholePairs = (result?: DupCheckResult): DupPair[] =>
  (result?.pairs ?? []).flatMap(({ a, b, ...pair }) => (a && b ? { ...pair, a, b } : []))

/** The first listed pair within a group; it may have none. */
export const pairOfGroup = (pairs: DupPair[], { members }: DupGroup) =>
  pairs.find((pair) =>
    [pair.a, pair.b].every((author) =>
      members.some(({ answerId }) => answerId === author.answerId),
    ),
  )

export const lookOfLevel = (level: DupLevel) =>
  level === 'HIGH'
    ? ({ name: '高度雷同', tone: 'high' } as const)
    : ({ name: '疑似雷同', tone: 'suspect' } as const)

export interface TextPiece {
  text: string
  /** None: only this pupil has written it. */
  type?: DupRange['type']
}

/** Cuts a text at its repeated passages. Joined, the pieces are always the whole text. */
export function markRepeats(fullText: string, ranges: DupRange[]): TextPiece[] {
  const pieces: TextPiece[] = []
  let position = 0
  const addUpTo = (end: number, type?: DupRange['type']) => {
    // `slice` would count a negative end from the end of the text.
    const text = fullText.slice(position, Math.max(position, end))
    if (!text) return
    pieces.push({ text, type })
    position += text.length
  }
  for (const { start, end, type } of ranges) {
    addUpTo(start)
    addUpTo(end, type)
  }
  addUpTo(fullText.length)
  return pieces
}

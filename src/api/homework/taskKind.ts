/** The `dataType` of an entry in the lists of the teacher's work. */
export const TaskKind = {
  essayHomework: 1,
  wordHomework: 2,
  scoreSheet: 3,
  classComment: 4,
  commonHomework: 5,
  /** Homework graded by AI. */
  smartHomework: 6,
  /** Works graded without a class. */
  gradingBatch: 7,
  checkin: 8,
  scanHomework: 9,
} as const

export type TaskKind = (typeof TaskKind)[keyof typeof TaskKind]

/** The kinds that belong to a class. */
export type ClassTaskKind = Exclude<TaskKind, typeof TaskKind.gradingBatch>

/** The `type` of an essay homework's record. Any other value means word homework. */
export const essayHomeworkType = 0

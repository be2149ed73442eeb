/*
 * Fills the export centre with sample jobs, so that each kind of file can be seen. The teacher's
 * largest batch of essays supplies the content of nearly all of them. A job is first added with a
 * date in the past and then finished with a function that makes its file, while one more job stays
 * unfinished until the clock has moved on.
 */
import { readFile } from 'node:fs/promises'
import { addExport, finishExport } from './routes'
import { localTime, type Clock } from '@service/core/clock'
import { archive, pdfDocument, spreadsheet, wordDocument } from '@service/core/documents'
import type { StoredEssay } from '@service/areas/essays/records'
import type { State, Teacher } from '@service/state'
import { essayReports } from './reports'

const day = 24 * 3600_000

/** Exports of earlier days, each made when somebody downloads it, and one that is under way. */
export function fillExports(state: State, clock: Clock, teacher: Teacher) {
  const essays = largestBatch(state, teacher)
  // The date is counted back from the service's clock: with daysAgo 2 the job was created 48 hours
  // ago.
  const add = (name: string, daysAgo: number) => {
    const createTime = localTime(clock.now() - daysAgo * day)
    return addExport(state, teacher, { name, totalNum: essays.length, createTime })
  }
  // Takes the whole batch unless told otherwise; fileOf passes a single essay to get one document
  // per pupil.
  const report = (title: string, chosen = essays) =>
    essayReports({ state, origin: '' }, title, chosen)
  // The cells of each row must follow the order of this heading. An essay without a result leaves
  // its two score cells empty.
  const scores = [
    ['学生', '得分', '总分', '提交时间'],
    ...essays.map(({ name, createTime, correctResult }) => [
      name,
      correctResult?.userScore,
      correctResult?.score,
      createTime,
    ]),
  ]
  const fileOf = async (essay: StoredEssay) => ({
    name: `${essay.name}.docx`,
    bytes: await wordDocument(await report('作文批改报告', [essay])),
  })
  const onePerPupil = async () => archive(await Promise.all(essays.map(fileOf)))

  // Listed from the oldest to the latest. The last entry of each is a function, so filling the
  // samples neither reads nor draws anything.
  const finished: Array<
    [daysAgo: number, name: string, suffix: string, make: () => Promise<Buffer>]
  > = [
    [21, '词语听写', 'mp3', () => readFile(new URL('./dictation.mp3', import.meta.url))],
    [14, '作文批改报告（每人一份）', 'zip', onePerPupil],
    [9, '作文成绩表', 'xlsx', () => spreadsheet([{ name: '成绩', rows: scores }])],
    [5, '作文批改报告（打印）', 'pdf', async () => pdfDocument(await report('作文批改报告'))],
    [2, '作文批改报告', 'docx', async () => wordDocument(await report('作文批改报告'))],
  ]
  for (const [daysAgo, name, suffix, make] of finished) {
    finishExport(state, add(name, daysAgo), make, suffix)
  }

  const running = add('本周作文批改报告', 0)
  // Long enough for whoever has just started the service to see it running.
  clock.after(60_000, () =>
    finishExport(state, running, async () => pdfDocument(await report(running.name)), 'pdf'),
  )
}

/**
 * Sorts the batch ids of the teacher's essays by the size of their batch and takes the first.
 * Essays of batches A, B, B give B, B, A and so B. Batches of equal size keep their order, so the
 * earlier one wins. A teacher without essays gets an empty list.
 */
function largestBatch(state: State, teacher: Teacher): StoredEssay[] {
  const own = [...state.essays.records.values()].filter(({ userId }) => userId === teacher.id)
  const sizeOf = (id: string) => own.filter(({ batchId }) => batchId === id).length
  const [largest] = own.map(({ batchId }) => batchId).sort((a, b) => sizeOf(b) - sizeOf(a))
  return own.filter(({ batchId }) => batchId === largest)
}

/*
 * Fills the list of exports with five finished ones and one that is still running. Their files are
 * given as functions, so no document is built while the list is put together. The teacher's essays
 * must be in the state beforehand, because they are selected once, at the start.
 */
import { readFile } from 'node:fs/promises'
import type { EssayRecord } from '../../src/api/essays'
import { addExport, finishExport, startExport } from '../api/exports'
import { localTime } from '../api/times'
import type { Clock } from '../clock'
import { archive, pdfDocument, spreadsheet, wordDocument, type ReportPart } from '../documents'
import type { State, Teacher } from '../state'
import { readStored } from '../storage'

const day = 24 * 3600_000

/** Exports of earlier days, each made when somebody downloads it, and one that is under way. */
export function fillExports(state: State, clock: Clock, teacher: Teacher) {
  const essays = [...state.essays.records.values()].filter(({ userId }) => userId === teacher.id)
  // These rows are copied during seeding and keep the scores of that moment, whereas the reports
  // read the records when they are built. An essay without a result leaves its score cells
  // undefined.
  const scores = [
    ['学生', '得分', '总分', '批改时间'],
    ...essays.map(({ name, createTime, correctResult }) => [
      name,
      correctResult?.userScore,
      correctResult?.score,
      createTime,
    ]),
  ]

  // flat joins the parts of all essays. slice(1) then drops the page break of the first one, so
  // that the report doesn't open with a break.
  const report = async (title: string, chosen = essays) => ({
    title,
    parts: (await Promise.all(chosen.map((essay) => describe(state, essay)))).flat().slice(1),
  })
  const onePerPupil = () =>
    Promise.all(
      essays.map(async (essay) => ({
        name: `${essay.name}.docx`,
        bytes: await wordDocument(await report(`${essay.name}的作文批改报告`, [essay])),
      })),
    )

  // make is passed on uncalled, so reading the sound file or drawing up a report waits until the
  // file is wanted.
  const finished: Array<
    [daysAgo: number, name: string, suffix: string, make: () => Promise<Buffer>]
  > = [
    [21, '词语听写', 'mp3', () => readFile(new URL('./dictation.mp3', import.meta.url))],
    [14, '作文批改报告（每人一份）', 'zip', async () => archive(await onePerPupil())],
    [9, '作文成绩表', 'xlsx', () => spreadsheet([{ name: '成绩', rows: scores }])],
    [5, '作文批改报告（打印）', 'pdf', async () => pdfDocument(await report('作文批改报告'))],
    [2, '作文批改报告', 'docx', async () => wordDocument(await report('作文批改报告'))],
  ]
  for (const [daysAgo, name, suffix, make] of finished) {
    const createTime = localTime(clock.now() - daysAgo * day)
    const job = addExport(state, teacher, { name, totalNum: essays.length, createTime })
    finishExport(state, job, make, suffix)
  }
  startExport({ state, clock }, teacher, {
    name: '本周作文批改报告',
    totalNum: essays.length,
    make: async () => ({
      bytes: await pdfDocument(await report('本周作文批改报告')),
      suffix: 'pdf',
    }),
    // Long enough for whoever has just started the service to see it running.
    duration: 60_000,
  })
}

async function describe(state: State, essay: EssayRecord): Promise<ReportPart[]> {
  const { name, answer, correctResult } = essay
  // The pictures are read at the same time, but Promise.all keeps them in page order.
  const pages = await Promise.all(
    answer.userImgAnswerList.map(({ imgUrl }) => readStored(state, imgUrl)),
  )
  // The page break has to stay first, because report cuts off the first part. A picture that can't
  // be found is left out, and the rest of the essay still appears.
  return [
    // Every pupil gets a sheet of their own.
    { newPage: true },
    { heading: name },
    `得分：${correctResult?.userScore ?? '未评分'}`,
    correctResult?.overallComment ?? '',
    ...pages.flatMap((page) => (page ? [{ picture: page.bytes }] : [])),
  ]
}

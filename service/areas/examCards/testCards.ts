import { drawSheet } from '@service/areas/answerCards/testCards'
import type { Pupil } from '@service/school/classes'
import type { CardExam } from './records'

/** A picture of one page of the exam's card, from 1, with the right answers. */
export const drawPage = ({ title, pages, key }: CardExam, page: number, pupil: Partial<Pupil>) =>
  drawSheet({ title, blocks: pages[page - 1] }, pupil, key, page)

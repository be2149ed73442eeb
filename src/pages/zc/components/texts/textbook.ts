/*
 * Holds the school grades by name; those of middle school also decide which word tables are
 * offered.
 */
import type { Textbook } from '@/api/words/textbooks'

/** The textbook that is offered first. */
export const firstTextbook: Textbook = { schoolSystem: '六三制', grade: '三年级', volume: '上册' }

export const middleSchoolGrades = ['七年级', '八年级', '九年级']

export const textbookGrades = [
  '一年级',
  '二年级',
  '三年级',
  '四年级',
  '五年级',
  '六年级',
  ...middleSchoolGrades,
]

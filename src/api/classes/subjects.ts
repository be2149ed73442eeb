/*
 * Offers the subject options of the service's dictionary, with a built-in list for when the
 * service returns none or fails, and turns option lists into look-ups from value to label.
 */
import { getDictOptions, type DictOption } from '@/api/dict'

const fallbackSubjects: DictOption[] = Object.entries({
  Chinese: '语文',
  English: '英语',
  Math: '数学',
  PE: '体育',
  Art: '美术',
  Music: '音乐',
  Physics: '物理',
  Chemistry: '化学',
  Biology: '生物',
  Geography: '地理',
  History: '历史',
  Politics: '思政',
  Ethics: '道法',
  Labor: '劳动',
  Science: '科学',
  IT: '信息',
  Psychology: '心理',
  Comprehensive: '综合',
}).map(([value, label]) => ({ label, value }))

/** The subjects that a teacher may teach in a class. Never fails. */
export const getSubjectOptions = (useCache = true) =>
  getDictOptions('SubjectEnum', fallbackSubjects, useCache)

/**
 * When two options share a value, the later label wins.
 */
export const buildValueLabelMap = (options: DictOption[]) =>
  new Map(options.map(({ value, label }) => [value, label]))

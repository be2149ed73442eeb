/*
 * Holds the fixed choices for grades, subjects, writing styles and time ranges as lists of values
 * with labels, filed under the name of their dictionary. The lists are built once, when the module
 * loads, and `labelOf` searches them on each call. Values are the keys that records store; labels
 * are only for display.
 */
import type { DictOption } from '@/api/dict'

const grades = options({
  GRADE_1: '一年级',
  GRADE_2: '二年级',
  GRADE_3: '三年级',
  GRADE_4: '四年级',
  GRADE_5: '五年级',
  GRADE_6: '六年级',
  GRADE_7: '七年级',
  GRADE_8: '八年级',
  GRADE_9: '九年级',
  SENIOR: '高一',
  SENIOR_2: '高二',
  SENIOR_3: '高三',
})

export const subjects = options({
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
})

/**
 * `GradeV2Enum` is a new list, but its first twelve options are the same objects as in
 * `GradeEnum`, so changing one in place changes both.
 */
export const dictionaries: Record<string, DictOption[]> = {
  /** The grades of essay questions. */
  GradeEnum: grades,
  /** The grades of classes. */
  GradeV2Enum: [
    ...grades,
    ...options({
      KINDERGARTEN_1: '幼儿园小班',
      KINDERGARTEN_2: '幼儿园中班',
      KINDERGARTEN_3: '幼儿园大班',
      UNIVERSITY: '大学',
    }),
  ],
  SubjectEnum: subjects,
  WritingStyleEnum: options({
    Narration: '记叙文',
    Argumentation: '议论文',
    Exposition: '说明文',
    Prose: '散文',
    Imagination: '想象作文',
    Diary: '日记',
    Review: '读后感',
    Letter: '书信',
    Proposal: '倡议书',
    Speech: '演讲稿',
    Poetry: '诗歌',
    Other: '其他',
  }),
  EngWritingStyleEnum: options({
    Narration: '记叙文',
    Argumentation: '议论文',
    Exposition: '说明文',
    Letter: '书信',
    Notice: '通知',
    Diary: '日记',
    Proposal: '倡议书',
    Speech: '演讲稿',
    Continuation: '读后续写',
    Other: '其他',
  }),
  TaskTimeRangeEnum: options({
    ALL: '全部时间',
    TODAY: '今天',
    WEEK: '近一周',
    MONTH: '近一个月',
    THREE_MONTHS: '近三个月',
    HALF_YEAR: '近半年',
  }),
}

/** The writing styles of each language that essays are written in. */
export const styleDictionary = { Chinese: 'WritingStyleEnum', English: 'EngWritingStyleEnum' }

/** The label of a value; empty when the dictionary has no such value. */
export function labelOf(dictionary: string, value: string): string {
  // Only an unknown value gives an empty label. The dictionary's name must exist, or `find`
  // throws.
  return dictionaries[dictionary].find((option) => option.value === value)?.label ?? ''
}

/**
 * A function declaration, because the constants above call it while the module loads. An arrow
 * function in a `const` down here would not be initialised yet.
 */
function options(labels: Record<string, string>): DictOption[] {
  // The options keep the order in which the labels are written above.
  return Object.entries(labels).map(([value, label]) => ({ label, value }))
}

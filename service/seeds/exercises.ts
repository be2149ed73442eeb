/*
 * Holds the texts of sample exercises and turns them into graded works, one for each name handed
 * in. The works belong to a group from the caller, such as a homework, or to a batch created for
 * them. Both kinds take the same path: build the works, store them in their own collection, then
 * grade the stored objects.
 */
import type { EssayLanguage } from '@/api/questions/questions'
import { localTime } from '@service/core/clock'
import { handwrittenPages } from '@service/school/works/sheets'
import type { State } from '@service/state'
import {
  smartGrader,
  wordGrader,
  type ExerciseBatch,
  type SmartWork,
  type WordWork,
} from '@service/school/works/exercises'
import type { WorkGroup } from '@service/school/works/works'

/** An exercise, and what stands on the pages of whoever did it. */
export interface Exercise extends Omit<ExerciseBatch, 'id' | 'teacherId' | 'createTime'> {
  /**
   * The same for everyone who hands the exercise in. addBatch leaves it out of the stored batch.
   */
  text: string
}

const words = (
  correctType: string,
  correctTypeStr: string,
  questionName: string,
  text: string,
  subject: EssayLanguage = 'Chinese',
): Exercise => ({ correctType, correctTypeStr, questionName, subject, text })

const homework = (questionName: string, text: string): Exercise =>
  words('SmartHomework', 'AI批改作业', questionName, text)

export const wordExercises = {
  dictation: words(
    'Dictation',
    '词语听写',
    '第三单元词语听写',
    '第三单元听写\n凌晨 愿意 笼罩 若隐若现 鼎沸 霎时 余波 风平浪静\n竹竿 缝隙 照耀 柔和 均匀 重叠 触动 痕迹',
  ),
  pinyin: words(
    'PyToWord',
    '看拼音写词语',
    '第五课 看拼音写词语',
    '第五课\n茎叶 牢固 叶柄 空隙 漾起 波纹 蜗牛 触角\n舒适 慎重 住宅 隐蔽 倾斜 平整',
  ),
  english: words(
    'EnDictation',
    '单词听写',
    'Unit 3 单词听写',
    'Unit 3\nbreakfast  favourite  weather  umbrella\ntomorrow  vegetable  kitchen  together',
    'English',
  ),
}

/**
 * The names are those of the tasks in classTasks.ts that these pages are handed in for.
 */
export const smartExercises = {
  reading: homework(
    '《观潮》阅读练习',
    '《观潮》阅读练习\n一、潮来之前，江面很平静，越往东越宽。\n二、作者按潮来前、潮来时、潮头过后的顺序来写。\n三、“人声鼎沸”说明观潮的人很多，也很激动。\n四、我最喜欢“犹如千万匹白色战马齐头并进”这一句。',
  ),
  poems: homework(
    '古诗默写：第一、二单元',
    '古诗默写\n不识庐山真面目，只缘身在此山中。\n一道残阳铺水中，半江瑟瑟半江红。\n梅须逊雪三分白，雪却输梅一段香。',
  ),
}

export interface HandedIn {
  teacherId: string
  /**
   * In milliseconds, like clock.now(). It dates the works and also a batch made for them.
   */
  time: number
  /**
   * An empty list gives no works, but still creates a batch if no group is passed.
   */
  names: string[]
}

/** Graded sheets of a word exercise. Without a homework they become a batch. */
export function addWords(
  state: State,
  exercise: Exercise,
  handedIn: HandedIn,
  group: WorkGroup = addBatch(state, 'wordWorks', exercise, handedIn),
): WordWork[] {
  // By now group is settled: its default is evaluated only when the caller leaves it out, so works
  // of a homework create no batch.
  const works = newWorks(state, exercise, handedIn, group).map((work) => ({
    ...work,
    quesType: exercise.correctType,
  }))
  for (const work of works) state.wordWorks.records.set(work.id, work)
  // grade is passed without its object, so it must not depend on this. What it returns is dropped;
  // the result has to land in the work itself, which the records already hold.
  works.forEach(wordGrader.grade)
  return works
}

/** The same for homework pages that are graded by AI. */
export function addSmart(
  state: State,
  exercise: Exercise,
  handedIn: HandedIn,
  group: WorkGroup = addBatch(state, 'smartWorks', exercise, handedIn),
  scoreSetting = 'HUNDRED_SCORE',
): SmartWork[] {
  const { subject } = exercise
  const works: SmartWork[] = newWorks(state, exercise, handedIn, group).map((work) => ({
    ...work,
    subject,
    scoreSetting,
  }))
  for (const work of works) state.smartWorks.records.set(work.id, work)
  works.forEach(smartGrader.grade)
  return works
}

function addBatch(
  state: State,
  kind: 'wordWorks' | 'smartWorks',
  { correctType, correctTypeStr, questionName, subject }: Exercise,
  { teacherId, time }: HandedIn,
): WorkGroup {
  const id = state.newId()
  const exercise = { correctType, correctTypeStr, questionName, subject }
  state[kind].batches.set(id, { ...exercise, id, teacherId, createTime: localTime(time) })
  return { batchId: id }
}

/**
 * The empty batchId stands before the spread: a batch overwrites it, while a homework leaves it as
 * it is. The id and what follows stand after it, so group can't replace them.
 */
const newWorks = (
  state: State,
  { text, subject }: Exercise,
  { teacherId, time, names }: HandedIn,
  group: WorkGroup,
) =>
  names.map((name) => ({
    batchId: '',
    ...group,
    id: state.newId(),
    userId: teacherId,
    name,
    status: 'Corrected' as const,
    createTime: localTime(time),
    userImgAnswerList: handwrittenPages(state, text, subject),
  }))

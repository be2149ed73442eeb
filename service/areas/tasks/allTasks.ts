/*
 * Builds one list of everything a teacher has to follow, from three sources: the batches of free
 * works, the essay homework and the tasks of classes. Each entry carries its id, time and type at
 * once, which is enough to filter and sort. Its names and its full display are functions, so works
 * are looked up and counted only for entries that are searched or shown. The results of those
 * functions reflect the state at the time of the call.
 */
import type { GradingBatch, HomeTaskType, HomeworkTaskItem, TaskKind } from '@/api/homework/tasks'
import type { EssayHomework } from '@service/areas/essays/homeworkRoutes'
import { labelOfClass } from '@service/school/classes'
import { localTime } from '@service/core/clock'
import type { EssayBatch } from '@service/areas/essays/records'
import type { Service } from '@service/server'
import type { Teacher } from '@service/state'
import type { ExerciseBatch } from '@service/school/works/exercises'
import {
  latestFirst,
  progressOf,
  worksIn,
  type WorkBatch,
  type Works,
} from '@service/school/works/works'
import { countWorks, showTask } from './classTasks'

/** The kinds of work as the filter of the home tab names them. */
export const taskTypes: HomeTaskType[] = [
  { name: 'FreeEssay', desc: '作文自由批改' },
  { name: 'FreeSmart', desc: '作业自由批改' },
  { name: 'FreeWord', desc: '字词自由批改' },
  { name: 'EssayHomework', desc: '作文作业' },
  { name: 'WordHomework', desc: '字词作业' },
  { name: 'SmartHomework', desc: 'AI批改作业' },
  { name: 'NormalHomework', desc: '普通作业' },
  { name: 'Checkin', desc: '打卡任务' },
  { name: 'ScanHomework', desc: '扫码作业' },
  { name: 'PrivateScore', desc: '成绩单' },
  { name: 'Comment', desc: '班级评语' },
]

/**
 * Kinds 1 and 7 are absent because essay homework and free batches bring their type along
 * themselves. allTasks asserts that a stored task is found here, so a new kind of class task needs
 * an entry, or its type is undefined without a compile error.
 */
const typeOfKind: Partial<Record<TaskKind, string>> = {
  2: 'WordHomework',
  3: 'PrivateScore',
  4: 'Comment',
  5: 'NormalHomework',
  6: 'SmartHomework',
  8: 'Checkin',
  9: 'ScanHomework',
}

interface TaskEntry {
  id: string
  createTime: string
  type: string
  /** What a search looks through. */
  names(): Array<string | undefined>
  show(): HomeworkTaskItem
}

type Asker = Pick<Service, 'state' | 'clock'> & { teacher: Teacher }

/** All that a teacher has given to grade or to a class, of every kind, the latest first. */
export function allTasks(asker: Asker): TaskEntry[] {
  const { state, teacher } = asker
  // Homework and tasks name their owner creatorId; batches use teacherId and are filtered in
  // batchesOf.
  const isOwn = ({ creatorId }: { creatorId: string }) => creatorId === teacher.id
  return [
    ...batchesOf(asker, state.essays, 'FreeEssay', describeEssays),
    ...batchesOf(asker, state.smartWorks, 'FreeSmart', describeExercises),
    ...batchesOf(asker, state.wordWorks, 'FreeWord', describeExercises),
    ...[...state.homework.values()].filter(isOwn).map((homework) => ({
      ...{ id: homework.id, createTime: homework.createTime, type: 'EssayHomework' },
      names: () => [homework.name],
      show: () => showEssayHomework(asker, homework),
    })),
    ...[...state.tasks.values()].filter(isOwn).map((task) => ({
      ...{ id: task.id, createTime: task.createTime, type: typeOfKind[task.item.dataType]! },
      names: () => titlesOf(task.item),
      show: () => showTask(state, task),
    })),
  ].sort(latestFirst)
}

/**
 * What differs between kinds of batches. batchesOf adds the omitted fields: id and time from the
 * batch, the two numbers from its works.
 */
type Description = Omit<GradingBatch, 'id' | 'createTime' | 'correctedNum' | 'totalNum'>

const batchesOf = <Batch extends WorkBatch>(
  { teacher }: Asker,
  works: Works<Batch>,
  type: string,
  describe: (batch: Batch) => Description,
): TaskEntry[] =>
  [...works.batches.values()]
    .filter(({ teacherId }) => teacherId === teacher.id)
    .map((batch) => {
      const { id, createTime } = batch
      // A function, so that works added or graded after the list was built still count.
      const members = () => worksIn(works, { batchId: id })
      return {
        ...{ id, createTime, type },
        // Includes the names of the works, so a search for a pupil finds the batches with that
        // pupil's work as well as those whose question matches.
        names: () => [describe(batch).questionName, ...members().map(({ name }) => name)],
        show: () => ({
          dataType: 7,
          batchInfo: { id, createTime, ...describe(batch), ...progressOf(members()) },
        }),
      }
    })

/**
 * Any subject but 'Chinese' is labelled as an English essay. A batch without a question gets empty
 * texts for its name and id.
 */
const describeEssays = ({ subject, standard }: EssayBatch): Description => ({
  correctType: 'Zw',
  correctTypeStr: subject === 'Chinese' ? '语文作文' : '英语作文',
  questionName: standard.question?.name ?? '',
  questionId: standard.question?.id ?? '',
  grade: standard.grade,
  score: standard.score,
  subject,
})

/**
 * Picks the fields by name, so whatever else the batch holds stays out of the display.
 */
const describeExercises = (batch: ExerciseBatch): Description => {
  const { correctType, correctTypeStr, questionName, subject } = batch
  return { correctType, correctTypeStr, questionName, subject }
}

/**
 * The class may no longer exist. Then className is undefined and countWorks falls back to a total
 * of 0, which gives a rate of '0%' and no division by zero. A homework without a publishTime
 * counts as published; otherwise its time is compared as text with the present local time, so both
 * must have the same format.
 */
function showEssayHomework({ state, clock }: Asker, homework: EssayHomework): HomeworkTaskItem {
  const { id, name, classId, subject, questionInfo, publishTime, deadline, createTime } = homework
  const schoolClass = state.classes.get(classId)
  return {
    dataType: 1,
    homeworkInfo: {
      ...{ id, name, classId, deadline, createTime },
      correctType: 'Zw',
      correctTypeStr: '作文作业',
      type: 0,
      questionInfo: { ...questionInfo, subject },
      className: schoolClass && labelOfClass(schoolClass),
      published: !publishTime || publishTime <= localTime(clock.now()),
      ...countWorks(state.essays, id, schoolClass?.pupils.length),
    },
  }
}

/**
 * Gives one place per kind of record, and those the item lacks are undefined, which names()
 * allows.
 */
const titlesOf = (item: HomeworkTaskItem) => [
  item.homeworkInfo?.name,
  item.sheetInfo?.name,
  item.commentInfo?.theme,
  item.smartHomeworkInfo?.name,
  item.checkinInfo?.title,
  item.scanHomeworkInfo?.title,
]

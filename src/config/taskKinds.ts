import {
  IconBook,
  IconCalendarCheck,
  IconChartBar,
  IconFileText,
  IconLanguage,
  IconMessageHeart,
  IconNotebook,
  IconScan,
} from '@tabler/icons-vue'
import type { Component } from 'vue'
import { essayHomeworkType, TaskKind, type ClassTaskKind } from '@/api/homework/taskKind'
import type { HomeworkInfo } from '@/api/homework/tasks'

interface TaskKindInfo {
  name: string
  icon: Component
  /** Matches the colour of the kind's tiles. */
  color: string
  /** Address of the detail page. */
  page: (id: string, homework?: HomeworkInfo) => `/${string}`
  /** Address of the edit page; undefined for kinds that cannot be edited. */
  editor: ((id: string) => `/${string}`) | undefined
}

/** Name, icon and pages of each kind of class task. Grading batches have no page of their own. */
export const taskKinds = {
  [TaskKind.essayHomework]: {
    name: '作文作业',
    icon: IconFileText,
    color: 'var(--main)',
    page: homeworkPage,
    editor: (id) => `/pages/homework/edit/index?homeworkId=${id}&scene=homework`,
  },
  [TaskKind.wordHomework]: {
    name: '字词作业',
    icon: IconLanguage,
    color: 'var(--amber)',
    page: homeworkPage,
    editor: (id) => `/pages/class/zcHomework/index?zcHomeworkId=${id}`,
  },
  [TaskKind.scoreSheet]: {
    name: '私密成绩',
    icon: IconChartBar,
    color: 'var(--blue)',
    page: (id) => `/pages/private-score/gradeDetails/index?examId=${id}`,
    editor: (id) => `/pages/private-score/createWizard/index?sheetId=${id}`,
  },
  [TaskKind.classComment]: {
    name: '评语',
    icon: IconMessageHeart,
    color: 'var(--pink)',
    page: (id) => `/pages/agent/class-comment/commentDetails/index?commentId=${id}`,
    editor: undefined,
  },
  [TaskKind.commonHomework]: {
    name: '普通作业',
    icon: IconNotebook,
    color: 'var(--blue)',
    page: (id) => `/pages/homework/common/detail?homeworkId=${id}`,
    editor: (id) => `/pages/homework/common/index?homeworkId=${id}`,
  },
  [TaskKind.smartHomework]: {
    name: 'AI批改作业',
    icon: IconBook,
    color: 'var(--violet)',
    page: (id) => `/pages/homework/smart/detail/index?homeworkId=${id}`,
    editor: (id) => `/pages/homework/smart/index?homeworkId=${id}`,
  },
  [TaskKind.checkin]: {
    name: '打卡',
    icon: IconCalendarCheck,
    color: 'var(--main)',
    page: (id) => `/pages/homework/clock/detail/index?checkInId=${id}`,
    editor: (id) => `/pages/homework/clock/index?checkInId=${id}`,
  },
  [TaskKind.scanHomework]: {
    name: '扫码作业',
    icon: IconScan,
    color: 'var(--main)',
    page: (id) => `/pages/homework/scan/detail?homeworkId=${id}`,
    editor: (id) => `/pages/homework/scan/new?homeworkId=${id}`,
  },
} satisfies Record<ClassTaskKind, TaskKindInfo>

/** Any of the addresses above, so that the compiler knows which messages come back. */
export type TaskPageAddress = ReturnType<
  NonNullable<(typeof taskKinds)[ClassTaskKind]['page' | 'editor']>
>

/** The record's own `type`, not the entry's kind, decides between the essay and the word page. */
function homeworkPage(id: string, homework?: HomeworkInfo) {
  if (homework?.type !== essayHomeworkType) {
    return `/pages/zc/homework/index?homeworkId=${id}` as const
  }
  return essayHomeworkPage(id, homework.questionInfo?.subject ?? '', homework.classId)
}

/** The language may be empty. */
export function essayHomeworkPage(id: string, language: string, classId: string) {
  return `/pages/homework/detail/index?homeworkId=${id}&zwType=${language}&classId=${classId}` as const
}

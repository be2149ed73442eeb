import type { Path } from '@/api/calls'
import type { PublishParams } from '@/api/homework/homework'
import type { HomeworkTaskItem } from '@/api/homework/tasks'
import { localTime } from '@service/core/clock'
import type { Route } from '@service/core/http/router'
import type { Context } from '@service/core/service'
import { route } from '@service/school/route'
import type { TaskFilter, TaskType } from '@service/school/taskTypes'
import type { TeacherContext } from '@service/school/teachers'
import {
  allHomework,
  checkOwnsHomework,
  findHomework,
  maySeeHomework,
  type Homework,
} from './homework'
import { defaultSettings } from './publishing'

interface KindOptions<Details> extends TaskFilter {
  /** The call that deletes it. Several kinds may name the same. */
  deletePath: Extract<Path<'DELETE'>, `${string}/:id${string}`>
  /** False for what only its teacher has yet, and not among her tasks: a draft. */
  isListed?(homework: Homework<Details>): boolean
  /** The record on its card. */
  toCard(context: Context, homework: Homework<Details>): Omit<HomeworkTaskItem, 'dataType'>
}

export type NewHomework<Details> = Partial<PublishParams> &
  Pick<Homework<Details>, 'classId' | 'creatorId' | 'name' | 'details'>

/** The rows of `allHomework` that are of one kind, with typed details. */
export interface HomeworkKind<Details = unknown> extends TaskType, KindOptions<Details> {
  add(context: Context, fields: NewHomework<Details>): Homework<Details>
  /** Refuses unless the teacher may see it. */
  find(call: TeacherContext, id: string): Homework<Details>
  visibleTo(call: TeacherContext): Array<Homework<Details>>
}

export function defineHomeworkKind<Details>(options: KindOptions<Details>): HomeworkKind<Details> {
  const kind = options.name
  const visibleTo = (call: TeacherContext) =>
    allHomework(call.state).filter(
      (homework) => homework.kind === kind && maySeeHomework(call, homework),
    ) as Array<Homework<Details>>

  return {
    ...options,
    visibleTo,
    add: ({ state, clock }, fields) =>
      allHomework(state).add({
        publishTime: null,
        deadline: null,
        remindTime: null,
        settings: defaultSettings(),
        ...fields,
        kind,
        createTime: localTime(clock.now()),
      }) as Homework<Details>,
    find: (call, id) => findHomework(call, id, [kind]) as Homework<Details>,
    listTasks: (call) =>
      visibleTo(call)
        .filter((homework) => options.isListed?.(homework) ?? true)
        .map((homework) => ({
          id: homework.id,
          classId: homework.classId,
          createTime: homework.createTime,
          searchTexts: () => [homework.name],
          toCard: () => ({ dataType: options.dataType, ...options.toCard(call, homework) }),
        })),
  }
}

/** One route for each `deletePath`. It deletes only the kinds that name this path. */
export function deletionRoutes(kinds: HomeworkKind[]): Route[] {
  return [...new Set(kinds.map(({ deletePath }) => deletePath))].map((path) => {
    const names = kinds.filter(({ deletePath }) => deletePath === path).map(({ name }) => name)
    return route('DELETE', path, (call) => {
      const homework = findHomework(call, call.params.id, names)
      checkOwnsHomework(call, homework)
      allHomework(call.state).delete(homework.id)
      return true
    })
  })
}

import { getClasses, type ClassRecord, type NewClass } from '@/api/classes/classes'
import { throwUnsent } from '@/api/failure'
import { isSame } from '@/utils/mergeEdits'

export interface CreatedClass {
  /** The service may leave it out. */
  id?: string | number
  /** What the teacher typed, else the grade with the class number. */
  name: string
}

/** Finds a class that was just created in the list loaded since. `before` is the earlier list. */
export function findNewClass(
  classes: ClassRecord[],
  before: ClassRecord[],
  { id, name }: CreatedClass,
): ClassRecord | undefined {
  const known = new Set(before.map((other) => String(other.id)))
  const added = classes.filter((other) => !known.has(String(other.id)))
  return (
    classes.find((other) => id !== undefined && String(other.id) === String(id)) ??
    added.find((other) => other.name === name) ??
    added[0]
  )
}

/** For one form: a second try creates no other class when only the reply to the first one got lost. */
export function classCreation() {
  let earlier: { form: NewClass; before: ClassRecord[] } | undefined

  return async <Form extends NewClass, Id>(form: Form, create: (form: Form) => Promise<Id>) => {
    const classes = await getClasses().catch(throwUnsent)
    const created = earlier && findCreated(classes, earlier.before, earlier.form)
    if (created && isSame(earlier!.form, form)) return created.id
    if (created) throw { msg: `${created.name || '班级'}已经创建，请到班级列表修改` }
    earlier = { form, before: classes }
    return create(form)
  }
}

const findCreated = (classes: ClassRecord[], before: ClassRecord[], form: NewClass) =>
  classes.find(
    ({ id, grade, classNum, name }) =>
      isSame([grade, classNum, name || ''], [form.grade, form.classNum, form.name]) &&
      !before.some((other) => other.id === id),
  )

/*
 * Reads the publishing part of a request: the classes and the times and settings. Malformed times
 * and an empty choice of classes are refused with 400.
 */
import type { PublishParams } from '@/api/homework/homework'
import type { Fields } from '@service/core/http/declaredCalls'
import { fieldsOf, listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { findClass, type SchoolClass } from '@service/school/classes'
import type { TeacherContext } from '@service/school/teachers'

/**
 * Makes a new object per call, so that homework records don't share their settings.
 */
export const defaultSettings = () => ({ enableHomeworkReward: false, allowResubmit: false })

/** The classes that a request publishes to: at least one, and all of them the teacher's. */
export function readClasses(call: TeacherContext, classIds: unknown): SchoolClass[] {
  // The set drops repeated ids, so a class sent twice is published to once.
  const ids = new Set(listOf(classIds).map(text))
  if (!ids.size) throw new Refusal(400, '请选择班级')
  return [...ids].map((id) => findClass(call, id))
}

export function readPublishParams(fields: Fields<PublishParams>): PublishParams {
  return {
    publishTime: readTime(fields.publishTime),
    deadline: readTime(fields.deadline),
    remindTime: readTime(fields.remindTime),
    settings: { ...defaultSettings(), ...fieldsOf<object>(fields.settings) },
  }
}

function readTime(value: unknown): string | null {
  const time = text(value)
  // Times are compared as text in `isPublished`, which works only with this fixed-width form,
  // largest unit first.
  if (time && !/^\d{4}(-\d\d){2} \d\d(:\d\d){2}$/.test(time)) {
    throw new Refusal(400, '时间格式不正确')
  }
  // A missing time becomes null; as `publishTime` that means published at once.
  return time || null
}

/*
 * Reads the form of a homework, for creating as well as for editing. Loose input becomes trimmed
 * text and lists, the times and settings go through readPublishParams, and the rest is gathered
 * under details. An update uses the same reader and then puts the merged settings on top.
 */
import type { SmartGradingHomework } from '@/api/smartGrading/smartHomework'
import type { Fields, WithBody } from '@service/core/http/declaredCalls'
import { fieldsOf, listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import type { Homework } from '@service/school/homework/homework'
import { readPublishParams } from '@service/school/homework/publishing'
import type { CommonDetails } from './homework'

type Body = Fields<Omit<SmartGradingHomework, 'id' | 'classId'>>

/** What the teacher sends of a new or an edited homework. */
export function readCommonHomework(body: Body) {
  const name = text(body.name).trim()
  if (!name) throw new Refusal(400, '请输入作业名称')
  const submitType = text(body.submitType)
  if (!submitType) throw new Refusal(400, '请选择提交方式')
  // Times may come with a "T": "2050-01-02T22:00:00" becomes "2050-01-02 22:00:00". Deadlines are
  // later compared as text, so they need this one form.
  const withBlank = (time: unknown) => text(time).replace('T', ' ')
  const times = readPublishParams({
    publishTime: withBlank(body.publishTime),
    deadline: withBlank(body.deadline),
    remindTime: withBlank(body.remindTime),
    settings: body.settings,
  })
  const { content, attachFiles } = fieldsOf<CommonDetails['answers']>(body.answers)
  const filesOf = (files: unknown) => listOf(files) as CommonDetails['attachFiles']
  const details: CommonDetails = {
    subject: text(body.subject),
    description: text(body.description),
    submitType,
    attachFiles: filesOf(body.attachFiles),
    answers: { content: text(content), attachFiles: filesOf(attachFiles) },
  }
  return { ...times, name, details }
}

/** It stays in its class. The app sends only some of the settings. */
export function updateCommonHomework(
  { body }: WithBody<SmartGradingHomework>,
  homework: Homework<CommonDetails>,
) {
  // The stored settings come first, so one that isn't sent keeps its value and one that is sent
  // replaces it.
  const settings = { ...homework.settings, ...fieldsOf<object>(body.settings) }
  // The order matters: the form brings its own settings, and the merged ones must come last to
  // win. The form is read before anything is assigned, so a refused one leaves the homework
  // unchanged.
  Object.assign(homework, readCommonHomework(body), { settings })
}

/*
 * Creates, changes and shows homework that is registered by scanning. Create and update both read
 * their fields through `readForm`, so the same limits hold for both. The detail view adds the
 * counts and the ids of the registered pupils, worked out from the works at each request.
 */
import type { ScanHomeworkForm } from '@/api/scanHomework/scanHomework'
import type { WithBody } from '@service/core/http/declaredCalls'
import { fieldsOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { cardFields, submissionCounts } from '@service/school/homework/cards'
import { readClasses } from '@service/school/homework/publishing'
import { route } from '@service/school/route'
import { worksIn } from '@service/school/works/works'
import { scanHomework, scanWorks, type ScanDetails } from './homework'
import { readRule } from './rules'

export const homeworkRoutes = [
  route('POST', '/user/scanHomework/create', (call) => {
    // The form is read before any class, so a refused form adds no homework.
    const fields = readForm(call)
    for (const { id: classId } of readClasses(call, call.body.classIds)) {
      scanHomework.add(call, { ...fields, classId, creatorId: call.teacher.id })
    }
  }),

  route('POST', '/user/scanHomework/update', (call) => {
    const homework = scanHomework.find(call, text(call.body.id))
    // Puts in a whole new `details` object instead of changing the old one, which create passed
    // along for each of the classes.
    Object.assign(homework, readForm(call))
  }),

  route('GET', '/user/scanHomework/detail/:id', (call) => {
    const homework = scanHomework.find(call, call.params.id)
    const { submitNum, unSubmitNum, totalNum, submitRate } = submissionCounts(
      call.state,
      homework,
      scanWorks,
    )
    return {
      ...cardFields(call.state, homework),
      title: homework.name,
      content: homework.details.content,
      scoreRules: homework.details.rule,
      submittedIds: worksIn(call.state, scanWorks, { homeworkId: homework.id }).map(
        ({ pupilId }) => pupilId!,
      ),
      submittedCount: submitNum,
      notSubmittedCount: unSubmitNum,
      totalCount: totalNum,
      totalNum,
      submitRate,
    }
  }),
]

function readForm({ body }: WithBody<ScanHomeworkForm>): { name: string; details: ScanDetails } {
  // The name is trimmed before its length is checked, so blanks alone are refused; the content
  // stays as typed.
  const [name, content] = [text(body.title).trim(), text(body.content)]
  if (!name || name.length > 50) throw new Refusal(400, '作业名称应为1到50个字')
  if (content.length > 3000) throw new Refusal(400, '作业内容不能超过3000字')
  // A rule without fields means none and is stored as null. `readRule` would refuse it for its
  // missing name.
  const hasRule = Object.keys(fieldsOf(body.scoreRules)).length > 0
  return { name, details: { content, rule: hasRule ? readRule(body.scoreRules) : null } }
}

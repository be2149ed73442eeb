/*
 * Lists the homework that one class got from one question, and creates homework straight from a
 * question. Creating stores the same kind of details as the full form does, but takes the type
 * from the question alone and serves one class at a time.
 */
import type { ZcHomeworkListItem } from '@/api/homework/questionHomework'
import { findWordQuestion, typeNames } from '@service/areas/wordQuestions/records'
import { text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { latestFirst } from '@service/core/paging'
import { findClass } from '@service/school/classes'
import { gradingCounts } from '@service/school/homework/cards'
import { route } from '@service/school/route'
import { wordHomework } from './homework'
import { wordWorks } from './records'

const manage = '/user/homework/manage'

export const questionHomeworkRoutes = [
  route('POST', `${manage}/listByZcQuestion/:zcQuestionId`, (call) => {
    const { id: classId } = findClass(call, text(call.body.classId))
    const given = wordHomework
      .visibleTo(call)
      .filter(
        (homework) =>
          homework.classId === classId && homework.details.questionId === call.params.zcQuestionId,
      )
    // `filter` has already made a new array, so sorting in place doesn't disturb the one it came
    // from.
    return given.sort(latestFirst).map((homework): ZcHomeworkListItem => {
      const { submitNum, unSubmitNum, correctedNum } = gradingCounts(
        call.state,
        homework,
        wordWorks,
      )
      // With nobody handed in, `submitNum` is 0 and is left out together with `correctedNum`; only
      // `unSubmitNum` is sent.
      const { id, name, createTime } = homework
      // Counts may be missing.
      if (!submitNum) return { id, name, createTime, unSubmitNum }
      return { id, name, createTime, submitNum, unSubmitNum, correctedNum }
    })
  }),

  route('POST', `${manage}/create/zc`, (call) => {
    const name = text(call.body.name).trim()
    if (!name) throw new Refusal(400, '请输入作业名称')
    const { id: classId } = findClass(call, text(call.body.classId))
    const { id: questionId, type } = findWordQuestion(call, text(call.body.zcQuestionId))
    // `correctType` equals the question's type here, as it does in the full form when none is
    // chosen.
    wordHomework.add(call, {
      name,
      classId,
      creatorId: call.teacher.id,
      details: {
        generation: 2,
        questionId,
        questionType: type,
        correctType: type,
        correctTypeStr: typeNames[type],
      },
    })
  }),
]

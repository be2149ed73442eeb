/*
 * Marks essays as models and lists them. The mark and its comment are fields of the stored essay,
 * not records of their own, so both lists filter essays by `isModel` and convert them with
 * toModelEssay. Single essays and homework are looked up with the call, while the page checks each
 * essay with maySeeWork.
 */
import type { ModelEssayRecord } from '@/api/essays/modelEssays'
import { text } from '@service/core/http/fields'
import { latestFirst, pageOf } from '@service/core/paging'
import { pupils } from '@service/school/classes'
import { route } from '@service/school/route'
import { withHost } from '@service/school/works/pages'
import { maySeeWork, worksIn } from '@service/school/works/works'
import { essayHomework } from './homework'
import { essays, findEssay, type StoredEssay } from './records'
import type { ReplyContext } from './replies'

const path = '/user/homework/model'

/** Essays that a teacher shows to the class as examples. */
export const modelEssayRoutes = [
  route('POST', `${path}/comment/:id`, (call) => {
    const modelComment = text(call.body.comment)
    Object.assign(findEssay(call, call.params.id), { isModel: true, modelComment })
  }),

  route('POST', `${path}/cancel/:id`, (call) => {
    // The comment stays on the essay, and is replaced when the essay is marked again.
    findEssay(call, call.params.id).isModel = false
  }),

  route('POST', `${path}/listByHomeworkId/:homeworkId`, (call) => {
    const { id: homeworkId } = essayHomework.find(call, call.params.homeworkId)
    return worksIn(call.state, essays, { homeworkId })
      .filter(({ isModel }) => isModel)
      .map((essay) => toModelEssay(call, essay))
  }),

  route('POST', `${path}/page`, (call) => {
    // An empty name filters nothing, because every string includes the empty one.
    const name = text(call.body.name).trim()
    const models = essays(call.state)
      .filter((essay) => Boolean(essay.isModel) && maySeeWork(call, essay))
      .filter((essay) => essay.name.includes(name))
      .sort(latestFirst)
    return pageOf(
      models.map((essay) => toModelEssay(call, essay)),
      call.body,
    )
  }),
]

/**
 * The reply's own id is derived from the essay's. The routes that mark and cancel look up the
 * essay itself, so they need `answerId` instead.
 */
const toModelEssay = (call: ReplyContext, essay: StoredEssay): ModelEssayRecord => ({
  id: `model-${essay.id}`,
  answerId: essay.id,
  studentName: essay.name,
  studentNo: pupils(call.state).get(essay.pupilId)?.studentNo,
  userScore: essay.correctResult?.userScore,
  userImgAnswerList: withHost(call, essay.answer.userImgAnswerList),
  zwCreateTime: essay.createTime,
  comment: essay.modelComment,
})

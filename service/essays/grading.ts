import type { CorrectResult } from '../../src/api/essayResult'
import type { EssayRecord } from '../../src/api/essays'
import { pushToTeacher } from '../api/teachers'
import type { Service } from '../server'
import { judge } from './comments'
import type { Standard } from './standard'

const timePerEssay = 1500
/** Of a longer list a few fail, as they do with pages that can't be read. */
const failsEvery = 7

/** The run that grades an essay; one that was started later takes the essay over. */
const currentRun = new WeakMap<EssayRecord, object>()

/** Grades the essays one after the other and tells the teacher's phone when all are done. */
export function startGrading(service: Service, essays: EssayRecord[], standard: Standard) {
  const run = {}
  for (const essay of essays) {
    currentRun.set(essay, run)
    essay.status = 'Uploaded'
    delete essay.correctResult
  }

  const isMine = (essay: EssayRecord) => currentRun.get(essay) === run
  const gradeFrom = (index: number) => {
    if (index === essays.length) return announce(service, essays.filter(isMine))
    service.clock.after(timePerEssay, () => {
      if (isMine(essays[index])) finish(essays[index], standard, (index + 1) % failsEvery === 0)
      gradeFrom(index + 1)
    })
  }
  gradeFrom(0)
}

export function finish(essay: EssayRecord, standard: Standard, hasFailed = false) {
  essay.status = hasFailed ? 'CorrectFailed' : 'Corrected'
  if (!hasFailed) essay.correctResult = correct(essay, standard)
}

function correct({ id, answer }: EssayRecord, { question, score }: Standard): CorrectResult {
  return {
    zwType: answer.zwType,
    name: question?.name ?? '',
    require: {
      name: question?.name ?? '',
      style: question?.style ?? 'Other',
      wordNum: question?.wordNum ?? null,
      wordNumMax: question?.wordNumMax ?? null,
    },
    userImgAnswerList: answer.userImgAnswerList,
    score,
    ...judge(answer.zwType, BigInt(id), score),
  }
}

function announce(service: Service, essays: EssayRecord[]) {
  if (!essays.length) return
  const failed = essays.filter(({ status }) => status === 'CorrectFailed').length
  const graded = essays.find(({ status }) => status === 'Corrected')
  pushToTeacher(service, essays[0].userId, {
    title: '作文批改完成',
    content: `您提交的${essays.length}篇作文已批改完成${failed ? `，其中${failed}篇批改失败` : ''}`,
    payload: graded && `/pages/zw/index?id=${graded.id}&batchId=${graded.batchId}`,
  })
}

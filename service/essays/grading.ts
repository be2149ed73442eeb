import { pushToTeacher } from '../api/teachers'
import type { Service } from '../server'
import type { State } from '../state'
import { setOutline } from './outline'
import type { StoredEssay } from './records'
import { resultOf } from './result'
import type { Standard } from './standard'
import { inventWriting } from './written'

const timePerEssay = 1500
/** Of a longer list a few fail, as they do with pages that can't be read. */
const failsEvery = 7

/** The run that grades an essay; one that was started later takes the essay over. */
const currentRun = new WeakMap<StoredEssay, object>()

/** Grades the essays one after the other and tells the teacher's phone when all are done. */
export function startGrading(service: Service, essays: StoredEssay[], standard: Standard) {
  const run = {}
  for (const essay of essays) {
    currentRun.set(essay, run)
    essay.status = 'Uploaded'
    delete essay.correctResult
  }

  const isMine = (essay: StoredEssay) => currentRun.get(essay) === run
  const gradeFrom = (index: number) => {
    if (index === essays.length) return announce(service, essays.filter(isMine))
    service.clock.after(timePerEssay, () => {
      if (isMine(essays[index])) {
        if ((index + 1) % failsEvery) finish(service.state, essays[index], standard, index)
        else essays[index].status = 'CorrectFailed'
      }
      gradeFrom(index + 1)
    })
  }
  gradeFrom(0)
}

/** `position`: its place among the essays that are graded together. */
export function finish(
  state: Pick<State, 'storage'>,
  essay: StoredEssay,
  standard: Standard,
  position: number,
) {
  essay.status = 'Corrected'
  essay.writing ??= inventWriting(essay.answer.zwType, standard, position)
  essay.correctResult = {
    ...resultOf(essay.writing, standard),
    userImgAnswerList: essay.answer.userImgAnswerList,
  }
  setOutline(state, essay, essay.writing.idea)
}

function announce(service: Service, essays: StoredEssay[]) {
  if (!essays.length) return
  const failed = essays.filter(({ status }) => status === 'CorrectFailed').length
  const graded = essays.find(({ status }) => status === 'Corrected')
  pushToTeacher(service, essays[0].userId, {
    title: '作文批改完成',
    content: `您提交的${essays.length}篇作文已批改完成${failed ? `，其中${failed}篇批改失败` : ''}`,
    payload: graded && `/pages/zw/index?id=${graded.id}&batchId=${graded.batchId}`,
  })
}

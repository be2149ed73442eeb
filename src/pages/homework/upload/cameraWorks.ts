/*
 * Gives the camera page one set of functions for two kinds of homework. The homework's type is
 * read first and picks the pupil list, the submit call and the picture limit; what the camera
 * hands back then passes through `toSubmission`, whether one work is sent or many. Essays alone
 * have a check that can hold a pupil back.
 */
import { submitWorks } from '@/api/homework/batchSubmission'
import { getEssayPupils, submitPupilEssay } from '@/api/homework/essayHomework'
import { getHomework, PupilFilter, type HomeworkPupil } from '@/api/homework/homework'
import { hasFirstDraft } from '@/api/homework/secondDrafts'
import { essayHomeworkType } from '@/api/homework/taskKind'
import { getWordPupils, submitPupilSheets } from '@/api/homework/wordHomework'
import type { CapturedWork, PupilWorks } from '@/components/capture/pupils/pupilWorks'

/** What the camera has to know of an essay or word homework. */
export async function getCameraWorks(homeworkId: string): Promise<PupilWorks> {
  const { type } = await getHomework(homeworkId)
  const isEssay = type === essayHomeworkType
  const getPupils = isEssay ? getEssayPupils : getWordPupils
  const submit = isEssay ? submitPupilEssay : submitPupilSheets
  return {
    limit: isEssay ? 6 : 4,
    missing: '请先拍摄作文图片',
    // The list holds pupils who have not submitted yet, narrowed by the search text.
    getPupils: async (search) =>
      (await getPupils(homeworkId, PupilFilter.notSubmitted, search)).map(toPupil),
    submit: (work) => submit(toSubmission(homeworkId, work), null),
    submitAll: (works) =>
      submitWorks(
        isEssay ? 'ZW' : 'ZC',
        works.map((work) => toSubmission(homeworkId, work)),
      ),
    getObstacle: isEssay ? (pupil) => findMissingDraft(homeworkId, pupil) : undefined,
  }
}

/**
 * Ids become strings and a null name becomes empty, so the camera deals with one form of pupil
 * whichever list it came from.
 */
const toPupil = ({ id, name, studentNo }: HomeworkPupil) => ({
  id: String(id),
  name: name ?? '',
  studentNo,
})

/** Both kinds are sent alike, and the service grades them by the homework's own language. */
const toSubmission = (homeworkId: string, { pupil, pictures }: CapturedWork) => ({
  zwType: 'Chinese' as const,
  userImgAnswerList: pictures.map(({ imgUrl }) => ({
    status: 'success',
    message: '上传成功',
    path: imgUrl,
    imgUrl,
    url: imgUrl,
    name: '',
  })),
  homeworkId,
  studentId: pupil.id,
  studentName: pupil.name,
})

/** A pupil's second draft is taken only after the first. */
async function findMissingDraft(homeworkId: string, { id, name }: CapturedWork['pupil']) {
  // Undefined means that nothing stands in the way. Otherwise the pupil's name goes into the
  // refusal, while the notice does without it.
  if (await hasFirstDraft(homeworkId, id)) return undefined
  return { notice: '该学生尚未提交原稿', refusal: `请先提交${name}学生的原稿` }
}

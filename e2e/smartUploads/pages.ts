/*
 * Lists the ways in which the page inspection opens the smart homework pages for uploading,
 * photographing, sharing and previewing. A query given as a function is called with the running
 * server when the address is built, so the ids come from its sample data. A path that stands here
 * twice shows the same page in two states, told apart by `variant`.
 */
import type { PreviewedSmartForm } from '@/components/homework/pupilPreview/previewedForms'
import { sampleSmartHomework } from '@service/areas/smartHomework/samples'
import { smartWorks } from '@service/areas/smartHomework/records'
import { pupilsOf } from '@service/school/classes'
import type { LocalServer } from '@service/server'
import { worksIn } from '@service/school/works/works'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

const smart = '/pages/homework/smart'
const upload = `${smart}/upload/index`
/**
 * Only the id is passed on, because `withQuery` writes every entry of this object into the
 * address.
 */
const open = (server: LocalServer) => ({ homeworkId: sampleSmartHomework(server).open.id })

const form: PreviewedSmartForm = {
  taskTitle: '《观潮》阅读练习',
  taskRequirement: '认真审题，书写工整。',
  settings: { deadlineTime: '2026-03-09 20:00:00' },
  classIds: ['1'],
  classList: [{ id: '1', name: '向日葵班', gradeStr: '四年级', classNum: '2班' }],
}

export default [
  {
    path: upload,
    query(server) {
      const { id: homeworkId, classId } = sampleSmartHomework(server).open
      const { id: studentId, name: studentName } = pupilsOf(server.state, classId).at(-1)!
      return { homeworkId, studentId, studentName }
    },
  },
  {
    path: upload,
    variant: 'again',
    query(server) {
      // The sample homework needs at least one work already handed in: with an empty list `work`
      // is undefined and `work.id` throws.
      const [work] = worksIn(server.state, smartWorks, open(server))
      return { answerId: work.id, studentName: work.name }
    },
  },
  { path: `${smart}/upload/BatchUpload/index`, query: open },
  { path: `${smart}/continueCamera/custom-camera`, query: open },
  { path: `${smart}/sharePage/index`, query: open },
  { path: `${smart}/studentPreview/index` },
  {
    path: `${smart}/studentPreview/index`,
    variant: 'filled',
    storage: { smart_homework_preview_draft_v1: { version: 1, savedAt: 0, data: form } },
  },
] satisfies PageAddress[]

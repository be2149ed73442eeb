/*
 * Declares by route which messages the homework pages send and receive, and what each carries. It
 * consists of types only, which are merged into PageMessages, the interface of the message module.
 * The same name can carry something else on another route: reloadPage brings an edit from one page
 * and a mere isReload from another, so the type depends on the route as well as on the name.
 */
import type { CheckinTask } from '@/api/checkin/checkinTasks'
import type { CheckinInfo } from '@/api/homework/tasks'
import type { ScanHomework } from '@/api/scanHomework/scanHomework'
import type { AnswerConfig } from '@/components/smartGrading/answerConfig'
import type { SmartHomeworkEdit } from '@/components/smartGrading/publishing/smartHomeworkRequests'
import type { TeacherPreviewData } from '@/components/smartGrading/teacherPreview'
import type { HomeworkCounts, HomeworkEdit } from '@/components/tasks/taskMessages'

/** What its card shows, and what a homework's editor saves. */
type ScanHomeworkChange = Partial<Omit<ScanHomework, 'id'>> & { isReload: true; homeworkId: string }

/** The answer as it was sent; `questionVO` is the record from before that. */
export type SavedAnswer = Partial<AnswerConfig> & { name: string }

/**
 * As this file has imports, the block adds to the existing module instead of declaring a new one.
 * Merged interfaces can't give one route two different types; the compiler rejects that.
 */
declare module '@/platform/pages/messages' {
  interface PageMessages {
    'pages/homework/detail/index': {
      /**
       * The void of resetPage means that it is sent without a payload, while updateHomeworkItem
       * carries the counts.
       */
      sends: { updateHomeworkItem: HomeworkCounts; resetPage: void }
    }
    'pages/homework/edit/index': { sends: { reloadPage: HomeworkEdit } }

    'pages/homework/upload/index': { sends: { reloadPage: { isReload: true } } }
    'pages/homework/upload/gridPaper': { sends: { reloadPage: { isReload: true } } }
    'pages/homework/upload/custom-camera': { sends: { reloadPage: { isReload: true } } }

    'pages/homework/common/detail': { sends: { updateHomeworkItem: HomeworkCounts } }
    'pages/homework/common/index': { sends: { reloadPage: SmartHomeworkEdit } }
    'pages/homework/common/upload': { sends: { reloadPage: { isReload: true } } }

    'pages/homework/smart/detail/index': {
      sends: { updateHomeworkItem: HomeworkCounts }
      /**
       * The one route here that is also sent something.
       */
      receives: { initTeacherPreviewData: TeacherPreviewData }
    }
    'pages/homework/smart/index': { sends: { reloadPage: SmartHomeworkEdit } }
    'pages/homework/smart/upload/index': {
      sends: {
        /** With the work that was handed in again. */
        reloadPage: { isReload: true; answerId?: string }
      }
    }
    'pages/homework/smart/upload/BatchUpload/index': { sends: { reloadPage: { isReload: true } } }
    'pages/homework/smart/continueCamera/custom-camera': {
      sends: { reloadPage: { isReload: true } }
    }
    'pages/homework/smart/uploadAnswer/index': { sends: { saveSuccess: SavedAnswer } }
    'pages/homework/smart/correctResult/index': {
      /**
       * The score can be a number or text, so a receiver has to convert it before it adds: '8' + 1
       * would give '81'.
       */
      sends: { updateScore: { answerId: string; score: number | string } }
    }
    'pages/homework/smart/fastUpload/regrade': {
      /**
       * Both fields are optional, so a receiver has to cope with an empty object.
       */
      sends: { regradeSuccess: { batchId?: string; answerIds?: string[] } }
    }

    'pages/homework/clock/detail/index': { sends: { reload: CheckinTask } }
    'pages/homework/clock/index': { sends: { updateCheckin: Partial<CheckinInfo> } }

    'pages/homework/scan/detail': { sends: { scanWorkChanged: ScanHomeworkChange } }
    'pages/homework/scan/new': { sends: { scanWorkChanged: ScanHomeworkChange } }
    'pages/homework/scan/scanPage': { sends: { onScanSuccess: { isReload: true } } }
  }
}

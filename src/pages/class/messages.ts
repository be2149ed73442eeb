/*
 * Adds to `PageMessages`, by module augmentation, what two pages under pages/class send, so that
 * each page's path is tied to the names and payloads of its messages.
 */
import type { ClassRecord } from '@/api/classes/classes'
import type { HomeworkEdit } from '@/components/tasks/taskMessages'

export type ClassChange = Pick<ClassRecord, 'id' | 'grade' | 'gradeStr' | 'classNum' | 'name'>

declare module '@/platform/pages/messages' {
  interface PageMessages {
    'pages/class/zcHomework/index': { sends: { reloadPage: HomeworkEdit } }
    'pages/class/classAdmin/index': {
      sends: {
        updateClassInfo: ClassChange
        deletedClass: { classId: string }
        /** The roster, the name or the creator has changed. */
        reload: { isReload: true }
      }
    }
  }
}

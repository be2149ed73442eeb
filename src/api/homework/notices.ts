import { apiClient } from '@/api/apiClient'

declare module '@/api/calls' {
  interface Calls {
    /* False or null: nobody was told. */
    'POST /user/homework/notice/remind/:homeworkId': { again: 'adds'; reply: boolean | null }
    'POST /user/homework/notice/notify-corrected/:homeworkId': {
      again: 'adds'
      reply: boolean | null
    }
  }
}

/** Reminds the class to hand in an essay or word homework. */
export const remindToSubmit = (homeworkId: string) =>
  apiClient.post('/user/homework/notice/remind/:homeworkId', { homeworkId }, undefined, {
    ifLost: 'reminder',
  })

/** Tells the class that its works are graded. */
export const notifyCorrected = (homeworkId: string) =>
  apiClient.post('/user/homework/notice/notify-corrected/:homeworkId', { homeworkId }, undefined, {
    ifLost: 'reminder',
  })

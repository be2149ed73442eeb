import { apiClient } from '@/api/apiClient'

/* Spreadsheets of an essay homework, as Base64 text. Code 1002: there is nothing to export. */

export type ResultColumn =
  | 'Student_No'
  | 'Name'
  | 'Score'
  | 'Overall_Comment'
  | 'Comment'
  | 'Polish'

declare module '@/api/calls' {
  interface Calls {
    'POST /user/record/export/excel/base64/:homeworkId': {
      again: 'reads'
      /** In the order of the table. */
      body: { selectedColumns: ResultColumn[] }
      reply: string
    }
    'POST /user/record/export/levelPercent/v2/:homeworkId': { again: 'reads'; reply: string }
  }
}

export const getResultTable = (homeworkId: string, selectedColumns: ResultColumn[]) =>
  apiClient.post(
    '/user/record/export/excel/base64/:homeworkId',
    { homeworkId },
    { selectedColumns },
  )

/** The share of each score level, with its pupils. */
export const getLevelTable = (homeworkId: string) =>
  apiClient.post('/user/record/export/levelPercent/v2/:homeworkId', { homeworkId })

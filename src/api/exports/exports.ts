import { apiClient } from '@/api/apiClient'
import type { PageRequest, PageResult } from '@/api/paging'

/** A large export that the service generates in the background. */
export interface ExportJob {
  id: string
  name?: string | null
  /** 'Completed' once the file is ready; anything else while it is being generated. */
  status: string
  /** The file's address, not always a ZIP; empty until it is ready. */
  zipUrl: string
  createTime: string
  /** Number of works in the file. */
  totalNum: number
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/record/export/batch/record': {
      again: 'reads'
      body: PageRequest
      reply: PageResult<ExportJob>
    }
    'GET /user/record/export/status/:id': { reply: ExportJob }
    'POST /user/record/export/updateName/:id': { again: 'same'; body: { name: string } }
    'DELETE /user/record/export/delete/:id': { again: 'same' }
  }
}

export const getExportJobs = (request: PageRequest) =>
  apiClient.post('/user/record/export/batch/record', request)

export const getExportJob = (id: string) => apiClient.get('/user/record/export/status/:id', { id })

export const renameExportJob = (id: string, name: string) =>
  apiClient.post('/user/record/export/updateName/:id', { id }, { name }, { ifLost: 'reload' })

export const deleteExportJob = (id: string) =>
  apiClient.delete('/user/record/export/delete/:id', { id })

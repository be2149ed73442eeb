import { apiClient } from '@/api/apiClient'
import type { PageRequest, PageResult } from '@/api/paging'

/** A large export that the service makes in the background. */
export interface ExportJob {
  id: string
  name: string
  /** 'Completed' once the file is ready; anything else while it is being made. */
  status: string
  /** Where the file is, of any kind; empty until it is ready. */
  zipUrl: string
  createTime: string
  /** How many pieces of work the file holds. */
  totalNum: number
}

const exports = '/user/record/export'

export const getExportJobs = (request: PageRequest) =>
  apiClient.post<PageResult<ExportJob>>(`${exports}/batch/record`, request)

export const getExportJob = (id: string) => apiClient.get<ExportJob>(`${exports}/status/${id}`)

export const renameExportJob = (id: string, name: string) =>
  apiClient.post(`${exports}/updateName/${id}`, { name })

export const deleteExportJob = (id: string) => apiClient.delete(`${exports}/delete/${id}`)

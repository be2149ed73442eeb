/*
 * Holds the state tags, time format and count texts that the card contents of the various kinds
 * have in common, so that their wording agrees.
 */
import { formatTime } from '@/utils/text/time'
import type { TaskStateTag } from './cardContent'

/** Pieces shared by the card contents of several kinds. */

export const unpublished: TaskStateTag = { value: 'Un_Publish', label: '未发布' }
export const inProgress: TaskStateTag = { value: 'progress', label: '进行中' }
export const closed: TaskStateTag = { value: 'closed', label: '已截止' }

export const createdTime = (record: { createTime: string }) =>
  formatTime(record.createTime, 'MM-DD HH:mm')

/**
 * Callers choose what a missing count looks like, 0 or blank. The rate uses || because an empty
 * string must also become 0%.
 */
export const submissionStats = (done: number | string, total?: number, rate?: string) => ({
  count: { label: '已提交', done, total: total ?? 0 },
  rate: { label: '提交率', value: rate || '0%' },
})

export const viewStats = (done?: number, total?: number, rate?: string) => ({
  count: { label: '已查看', done: done ?? 0, total: total ?? 0 },
  rate: { label: '查看率', value: rate || '0%' },
})

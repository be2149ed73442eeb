import { defineTable } from '@service/core/tables'
import { teachers } from '@service/school/teachers'

/** A teacher's conversation with a tool. */
export interface Chat {
  id: string
  teacherId: string
  /** The id of the tool. */
  agentId: string
  title: string
  createTime: string
  /** What the teacher asked for. */
  firstMsg: string
}

export const chats = defineTable<Chat>({ belongsTo: { teacherId: teachers } })

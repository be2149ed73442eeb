import { draftKey } from '@/platform/drafts'

/** What the teacher has typed in a chat and not sent. */
export const unsentMessageOf = (chatId: string) => draftKey<string>(`unsentMessage_${chatId}`)

import { toast } from '@/platform/dialogs'

/** Long enough to be read by somebody who is handling paper. */
export const showNotice = (text: string) => toast(text, { duration: 2400 })

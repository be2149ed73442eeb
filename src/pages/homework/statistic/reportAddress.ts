import { websiteUrl } from '@/config/settings'

/** The report's web page. The same address is passed on to others, so it never carries a session. */
export const reportAddress = (homeworkId: string) =>
  new URL(`homework/report/${encodeURIComponent(homeworkId)}`, websiteUrl).href

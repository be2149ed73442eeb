/** How many parents the service has reminded, and how many it could not reach. */
export interface ReminderResult {
  successCount?: number | null
  skipCount?: number | null
}

/** Where a pupil checks in: the page of the companion mini program for a day, a task, or neither. */
export function checkinPath(checkInId: string, checkInDayId: string): string {
  if (!checkInId) return 'pages/index/index'
  const task = `checkInId=${encodeURIComponent(checkInId)}`
  if (!checkInDayId) return `pages/checkin/detail/index?${task}`
  return `pages/checkin/submit/index?${task}&checkInDayId=${encodeURIComponent(checkInDayId)}`
}

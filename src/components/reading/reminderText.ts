const rule = '-'.repeat(29)

/** For the teacher to paste into the parents' chat. */
export const reminderText = (title: string, unread: string[]): string =>
  [
    `【${title}】`,
    rule,
    `有以下${unread.length}位成员未查收：`,
    unread.join('、'),
    rule,
    '请前往“GradwynAI伴学”小程序进行查看',
  ].join('\n')

/** Month, day and minute of a time as the service wrote it, whatever its zone; else its text. */
export function readingTime(time?: string | null): string {
  const parts = /^\d{4}-(\d\d-\d\d)[T ](\d\d:\d\d)/.exec(time ?? '')
  return parts ? `${parts[1]} ${parts[2]}` : time || '-'
}

/*
 * Checks how publish time, deadline and reminder of a homework follow one another when the teacher
 * changes one of them. Times are written as short texts, which `timesOf` turns into a form's times
 * and `change` into a call, so that a case reads as one line: rules, now, before, action, after
 * and notice. Further tables cover the span that a picker offers, the time it begins with, and the
 * next full hour.
 */
import { expect, it } from 'vitest'
import {
  choosableTimes,
  chooseTime,
  commonReminders,
  nextFullHour,
  plainReminders,
  publishAtOnce,
  smartReminders,
  timeToChoose,
  toggleDeadline,
  toggleReminder,
  type HomeworkTimes,
  type Moment,
  type TimeChange,
} from './homeworkTimes'
import { atOnce, formatServiceTime } from './timeTexts'

/** "03-08 22:00" is in 2025; empty and `atOnce` stay. */
const full = (text: string) => text.replace(/^(\d\d-)/, '2025-$1').replace(/^\d.+$/, '$&:00')
/**
 * Read as local time, like the times in the form.
 */
const at = (text: string) => new Date(full(text)).getTime()

/** Publish time, deadline and reminder. */
function timesOf(texts: string): HomeworkTimes {
  // A switched-off reminder is an empty third part, so the text must still end in a comma and a
  // space. Without them `reminderTime` would be undefined and count as enabled.
  const [publishTime, deadlineTime, reminderTime] = texts.split(', ').map(full)
  return { publishTime, deadlineTime, reminderEnabled: reminderTime !== '', reminderTime }
}
/**
 * Four starting points: a reminder one hour before the deadline, one much earlier that the teacher
 * set herself, a deadline without a reminder, and neither.
 */
const usual = '立即发布, 03-08 22:00, 03-08 21:00'
const early = '立即发布, 03-08 22:00, 03-08 07:30'
const closes = '立即发布, 03-08 22:00, '
const open = '立即发布, , '

/** What the teacher does: "deadline 03-09 22:00", "deadline on". */
function change(action: string, times: HomeworkTimes, moment: Moment): TimeChange {
  // "deadline 03-09 22:00" gives the kind `deadline` and the rest as its value.
  const [, kind, value] = /^(\S+) ?(.*)$/.exec(action)!
  if (value === atOnce) return publishAtOnce(times, moment)
  // Matches "on" and "off"; a time begins with a digit.
  if (value.startsWith('o')) {
    const toggle = kind === 'deadline' ? toggleDeadline : toggleReminder
    return toggle(times, value === 'on', moment)
  }
  // The cast is for the type alone: `kind` may as well be `publish` or `reminder`.
  return chooseTime(times, `${kind}Time` as 'deadlineTime', at(value), moment)
}

const forms = { smart: smartReminders, common: commonReminders, plain: plainReminders }
/**
 * The smart rules once the homework is out. Its deadline may then precede the publish time, as the
 * case with 12:00 and 17:45 shows.
 */
const published = { ...smartReminders, isPublished: true }
type Case = [
  keyof typeof forms | 'published',
  string,
  string,
  string,
  string,
  TimeChange['notice']?,
]

// The forms differ in how close a reminder may come. With a deadline at 22:00, switching it on at
// 21:00 is refused by smart and accepted by common, which refuses at 21:01; plain still accepts
// 21:30. A publish time at or after the deadline moves that to the next day at the same hour:
// publishing on 03-08 at 22:00 gives 03-09 22:00, with the reminder at 21:00 even if it was 07:30
// before. An expected text with an empty third part also means that the reminder is switched off.
it.each<Case>([
  // Homework doesn't close before it opens: the deadline moves, and its reminder with it.
  ['common', '03-07 09:45', usual, 'publish 03-09 08:00', '03-09 08:00, 03-10 22:00, 03-10 21:00'],
  ['smart', '03-07 09:45', usual, 'publish 03-08 22:00', '03-08 22:00, 03-09 22:00, 03-09 21:00'],
  ['plain', '03-07 09:45', early, 'publish 03-31 00:00', '03-31 00:00, 04-01 22:00, 04-01 21:00'],
  ['plain', '03-07 09:45', closes, 'publish 12-31 23:59', '12-31 23:59, 2026-01-01 22:00, '],
  ['smart', '03-07 09:45', open, 'publish 03-09 08:00', '03-09 08:00, , '],
  ['smart', '03-07 09:45', '03-09 08:00, , ', 'deadline on', '03-09 08:00, 03-10 22:00, '],
  [
    'common',
    '03-07 09:45',
    '03-09 08:00, 03-10 22:00, ',
    'deadline 03-08 08:00',
    '03-09 08:00, 03-10 22:00, ',
  ],
  [
    'smart',
    '03-07 09:45',
    '03-09 08:00, 03-10 22:00, ',
    'publish 立即发布',
    '立即发布, 03-10 22:00, ',
  ],
  [
    'published',
    '03-07 09:45',
    '03-07 17:45, 03-08 22:00, ',
    'deadline 03-07 12:00',
    '03-07 17:45, 03-07 12:00, ',
  ],

  // The proposed times, also at the end of a day, a month and a year.
  ['smart', '03-07 00:00', open, 'deadline on', closes],
  ['plain', '03-31 23:59', open, 'deadline on', '立即发布, 04-01 22:00, '],
  ['common', '12-31 23:59', open, 'deadline on', '立即发布, 2026-01-01 22:00, '],
  ['smart', '03-07 09:45', closes, 'reminder on', usual],
  ['plain', '03-08 21:30', closes, 'reminder on', '立即发布, 03-08 22:00, 03-08 21:30'],
  ['plain', '03-07 09:45', usual, 'deadline off', open],
  ['common', '03-07 09:45', usual, 'reminder off', closes],

  // No reminder without a deadline, or too close to it.
  ['smart', '03-07 09:45', open, 'reminder on', open, 'noDeadline'],
  ['smart', '03-08 21:00', closes, 'reminder on', closes, 'tooClose'],
  ['common', '03-08 21:00', closes, 'reminder on', usual],
  ['common', '03-08 21:01', closes, 'reminder on', closes, 'tooClose'],
  ['plain', '03-08 22:00', closes, 'reminder on', closes, 'tooClose'],

  // A new deadline, and the reminder that was set before.
  ['smart', '03-07 09:45', early, 'deadline 03-09 22:00', '立即发布, 03-09 22:00, 03-08 07:30'],
  ['plain', '03-07 09:45', early, 'deadline 03-09 22:00', '立即发布, 03-09 22:00, 03-08 07:30'],
  ['common', '03-07 09:45', early, 'deadline 03-09 00:30', '立即发布, 03-09 00:30, 03-08 23:30'],
  ['published', '03-07 09:45', early, 'deadline 03-09 22:00', '立即发布, 03-09 22:00, 03-09 21:00'],
  ['smart', '03-07 09:45', early, 'deadline 03-08 07:00', '立即发布, 03-08 07:00, 03-08 06:00'],
  ['plain', '03-07 09:45', early, 'deadline 03-08 07:30', '立即发布, 03-08 07:30, ', 'switchedOff'],
  ['smart', '03-07 09:45', early, 'deadline 03-07 10:45', '立即发布, 03-07 10:45, ', 'switchedOff'],
  ['common', '03-07 09:45', early, 'deadline 03-07 10:00', '立即发布, 03-07 10:00, 03-08 07:30'],

  // Whatever is chosen lies ahead, and a reminder between the other two.
  ['common', '03-07 09:45', closes, 'deadline 03-07 09:40', '立即发布, 03-07 09:45, '],
  ['smart', '03-07 09:45', early, 'publish 03-08 08:00', '03-08 08:00, 03-08 22:00, 03-08 21:00'],
  ['common', '03-07 09:45', early, 'publish 03-08 07:00', '03-08 07:00, 03-08 22:00, 03-08 07:30'],
  ['smart', '03-07 09:45', usual, 'reminder 03-09 08:00', usual],
  ['plain', '03-07 09:45', usual, 'reminder 03-09 08:00', '立即发布, 03-08 22:00, 03-08 21:59'],
])('%s at %s: %s, %s', (form, now, before, action, after, notice) => {
  const times = timesOf(before)
  const rules = form === 'published' ? published : forms[form]
  // `notice` is read from the rest, so a case without one expects undefined.
  const { changes, ...others } = change(action, times, { ...rules, now: at(now) })
  // An action may return just the fields it alters; the others must come through unchanged.
  expect({ ...times, ...changes }).toEqual(timesOf(after))
  expect(others.notice).toBe(notice)
})

// The columns are the kind, the times before, the first and last moment offered, and the time the
// picker begins with. A publish time or deadline can lie up to a year ahead, to the end of the day
// before the anniversary. A reminder ends an hour before the deadline here, so 03-09 08:00 is
// brought back to 03-08 21:00. A deadline that has passed keeps its hour on the next day that
// still allows it: 22:00 today, but 08:00 tomorrow, as it is already 09:45.
it.each([
  ['publishTime', usual, '03-07 09:45', '2026-03-06 23:59', '03-07 09:45'],
  ['deadlineTime', usual, '03-07 09:45', '2026-03-06 23:59', '03-08 22:00'],
  ['deadlineTime', '03-10 08:00, 03-11 22:00, ', '03-10 08:00', '2026-03-09 23:59', '03-11 22:00'],
  [
    'reminderTime',
    '03-08 06:00, 03-08 22:00, 03-09 08:00',
    '03-08 06:00',
    '03-08 21:00',
    '03-08 21:00',
  ],
  // Last evening's deadline, and this morning's.
  ['deadlineTime', '立即发布, 03-06 22:00, ', '03-07 09:45', '2026-03-06 23:59', '03-07 22:00'],
  ['deadlineTime', '立即发布, 03-07 08:00, ', '03-07 09:45', '2026-03-06 23:59', '03-08 08:00'],
] as const)('offers for the %s of %s: from %s to %s', (kind, texts, min, max, first) => {
  const now = at('03-07 09:45')
  // The result can be missing, but each of these cases has a span.
  const span = choosableTimes(kind, timesOf(texts), { ...commonReminders, now })!
  const shown = [span.min, span.max, timeToChoose(kind, timesOf(texts), span, now)]
  // Sixteen characters reach to the minute, so seconds aren't compared.
  expect(shown.map(formatServiceTime).map((text) => text.slice(0, 16))).toEqual(
    [min, max, first].map((text) => full(text).slice(0, 16)),
  )
})

// The second case crosses day, month and year at once.
it.each([
  ['03-05 14:37', '03-05 15:00'],
  ['12-31 23:10', '2026-01-01 00:00'],
])('at %s, the next full hour is %s', (now, hour) => {
  // Compared to the millisecond, so seconds must be zero as well.
  expect(nextFullHour(at(now))).toBe(at(hour))
})

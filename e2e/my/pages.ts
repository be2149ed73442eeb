/*
 * Lists the addresses of the teacher's own area, and the activity page with the id of an activity.
 */
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  { path: '/pages/my/index' },
  { path: '/pages/my/record/index' },
  { path: '/pages/my/about/about' },
  { path: '/pages/my/helpFeedback/index' },
  { path: '/pages/my/exchange/index' },
  { path: '/pages/activity/h5Page', query: { activityId: 'essayLesson' } },
] satisfies PageAddress[]

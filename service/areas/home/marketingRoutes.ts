import type { Activity } from '@/api/home/home'
import type { Call } from '@service/core/http/router'
import { defineValue } from '@service/core/state'
import { route } from '@service/school/route'

/** Off by default, because an activity's popup covers the home page. `npm start` turns it on. */
export const marketing = defineValue(() => ({ showsActivities: false }))

const path = '/user/marketing/popups'

export const marketingRoutes = [
  route('GET', `${path}/showList`, listActivities),
  route('GET', `${path}/showPatch`, listActivities),
]

/** Its page is webPages/activity.html. */
function listActivities({ state, urlOf }: Call): Activity[] {
  if (!marketing(state).showsActivities) return []
  const imgUrl = urlOf('/cdn/inReplies/activity.svg')
  return [{ id: '1', imgUrl, activityId: 'essayLesson' }]
}

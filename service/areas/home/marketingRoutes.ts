import type { Activity } from '@/api/home/home'
import { route, type Call } from '@service/core/http/router'

const path = '/user/marketing/popups'

export const marketingRoutes = [
  route('GET', `${path}/showList`, announce),
  route('GET', `${path}/showPatch`, announce),
]

/** Its page is makerPages/activity.html. */
function announce({ state, origin }: Call): Activity[] {
  if (!state.announcesActivities) return []
  const imgUrl = `${origin}/cdn/xcx/home/image/activity.svg`
  return [{ id: '1', imgUrl, activityId: 'essayLesson' }]
}

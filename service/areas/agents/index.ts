import { defineArea } from '@service/school/area'
import { agentRoutes } from './routes'

export default defineArea({
  routes: agentRoutes,
  webPages: [
    {
      path: '/tools/timer',
      title: '课堂计时',
      file: new URL('./webPages/timer.html', import.meta.url),
    },
  ],
})

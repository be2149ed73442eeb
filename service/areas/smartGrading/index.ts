import { commonWorks } from '@service/areas/commonHomework/records'
import { htmlFile } from '@service/core/webPages'
import { defineArea } from '@service/school/area'
import { markingPage } from '@service/school/markingPage'
import { gradingRoutes } from './routes'

const resultEditor = await htmlFile(new URL('./resultEditor.html', import.meta.url))

/** What homework that is graded by AI and homework that the teacher reads have in common. */
export default defineArea({
  routes: gradingRoutes,
  webPages: [
    {
      path: '/mobile/cooperate/common/mobile/:id',
      title: '协同修改',
      write: ({ state }, id) => (commonWorks(state).has(id) ? markingPage : resultEditor),
    },
  ],
})

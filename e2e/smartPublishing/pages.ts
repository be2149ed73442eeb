/*
 * Lists the editor for smart homework, once empty and once with a sample to edit, and the page for
 * sharing it. `variant` tells the two entries with the same path apart.
 */
import type { PageAddress } from '@e2e/support/everyPage/addresses'
import { sampleSmartHomework } from '@service/areas/smartHomework/samples'

export default [
  { path: '/pages/homework/smart/index' },
  {
    path: '/pages/homework/smart/index',
    variant: 'editing',
    query: (server) => ({ homeworkId: sampleSmartHomework(server).open.id }),
  },
  {
    path: '/pages/homework/common/SuccessShare/index',
    query(server) {
      const { id, name } = sampleSmartHomework(server).open
      const homeworkList = [{ homeworkId: id, className: '向日葵班' }]
      // The list has to fit into one query value, so it is packed as JSON together with the title.
      return { shareData: JSON.stringify({ title: name, homeworkList }) }
    },
  },
] satisfies PageAddress[]

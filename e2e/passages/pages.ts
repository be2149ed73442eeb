/*
 * Lists the pages for passages and scenes; those showing a stored question look up its id on the
 * server, hence the functions.
 */
import type { PageAddress } from '@e2e/support/everyPage/addresses'
import { sampleWordQuestions } from '@service/areas/wordQuestions/samples'

export default [
  { path: '/pages/zc/chinese/blankTextSelect' },
  { path: '/pages/zc/chinese/textBlank/textSelect' },
  {
    path: '/pages/zc/chinese/textBlank/showPage',
    query: (server) => ({ id: sampleWordQuestions(server).spring.id }),
  },
  {
    path: '/pages/zc/chinese/scene/showPage',
    query: (server) => ({ id: sampleWordQuestions(server).library.id }),
  },
] satisfies PageAddress[]

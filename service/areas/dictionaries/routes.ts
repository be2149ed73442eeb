/*
 * Serves one dictionary by its key, and refuses a key that doesn't exist with code 1002.
 */
import { Refusal } from '@service/core/http/refusal'
import { dictionaries } from '@service/school/dictionaries'
import { openRoute } from '@service/school/route'

export const dictionaryRoutes = [
  openRoute('GET', '/user/common/dict/getEnumMapByKey/:key', ({ params }) => {
    // Only own keys count: a name that objects inherit, such as "toString", is refused too.
    if (!Object.hasOwn(dictionaries, params.key)) throw new Refusal(1002, '字典不存在')
    return dictionaries[params.key]
  }),
]

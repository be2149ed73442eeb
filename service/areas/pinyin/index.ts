/*
 * Answers with the pinyin of each word in the request's `wordText`, as `pinyinWords` finds it.
 */
import { text } from '@service/core/http/fields'
import { defineArea } from '@service/school/area'
import { pinyinWords } from '@service/school/pinyin'
import { route } from '@service/school/route'

export default defineArea({
  routes: [
    route('POST', '/user/zc/question/wordPy', ({ body }) => pinyinWords(text(body.wordText))),
  ],
})

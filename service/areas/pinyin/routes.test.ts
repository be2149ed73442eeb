// @vitest-environment node
import { expect, it } from 'vitest'
import { startTestService } from '@service/testing'

const { call } = await startTestService()

it('gives the pinyin of each word, as it is read there', async () => {
  // A leading space, a comma, a blank line and a double space must all separate words without
  // leaving empty ones. 行 is read háng in the first word and xíng in the second.
  const wordText = ' 银行、行走\n\n长大  一个'
  const { data } = await call('POST', '/user/zc/question/wordPy', { wordText })
  expect(data.map(({ pinyin }: { pinyin: string }) => pinyin)).toEqual([
    'yín háng',
    'xíng zǒu',
    'zhǎng dà',
    'yī gè',
  ])
  expect(data[0]).toMatchObject({ word: '银行', charList: [{ char: '银', isShow: false }, {}] })
})

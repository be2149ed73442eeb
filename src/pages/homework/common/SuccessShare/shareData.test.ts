/*
 * Feeds readShareData pairs of address texts and checks the title and the records that come out,
 * including the defaults for texts that can't be parsed.
 */
import { expect, it } from 'vitest'
import { readShareData } from './shareData'

const entry = { homeworkId: '7', className: '向日葵班' }
/**
 * The number 7 must come back as the text '7', and the record without a homeworkId must disappear.
 */
const list = JSON.stringify([{ homeworkId: 7, className: '向日葵班' }, { className: '没有作业' }])

it.each([
  ['both', `{"title":"练习","homeworkList":${list}}`, '[{"homeworkId":"8"}]', '练习', [entry]],
  ['the list apart', '{"title":"练习","homeworkList":[]}', list, '练习', [entry]],
  ['no title', `{"homeworkList":${list}}`, '', '作业', [entry]],
  ['broken data', '{"title":"练', '{}', '作业', []],
  ['no record', 'null', 'null', '作业', []],
])('reads what was published: %s', (_, shareData, homeworkList, title, published) => {
  expect(readShareData(shareData, homeworkList)).toEqual({ title, published })
})

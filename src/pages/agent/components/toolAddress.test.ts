/*
 * Checks how a tool's address is put together and which tools may have the microphone. Without a
 * session the token stays empty, but its parameter still shows which hosts are given one.
 */
import { expect, it } from 'vitest'
import { apiHost } from '@/config/settings'
import { needsMicrophone, toolAddress } from './toolAddress'

const tool = `${apiHost}/tool`
// An encoded address is decoded once, so its %25 survives. A homeworkId already in the address
// wins over the one passed beside it.
it.each([
  [{ htmlUrl: encodeURIComponent(`${tool}?a=1&b=%25`) }, `${tool}?a=1&b=%25&token=`],
  [{ htmlUrl: `${tool}?a=%25` }, `${tool}?a=%25&token=`],
  [{ htmlUrl: tool, homeworkId: '7' }, `${tool}?token=&homeworkId=7`],
  [{ htmlUrl: `${tool}?homeworkId=8`, homeworkId: '7' }, `${tool}?homeworkId=8&token=`],
  [{ htmlUrl: 'https://elsewhere.cn/tool' }, 'https://elsewhere.cn/tool'],
  [{ htmlUrl: 'https://elsewhere.cn', homeworkId: '7' }, 'https://elsewhere.cn?homeworkId=7'],
  [{}, ''],
])('opens %j at %s', (query, address) => {
  expect(toolAddress(query)).toBe(address)
})

it.each([
  [`${apiHost}/html/qz-class-pet/index.html`, undefined, true],
  [`${apiHost}/?needMic=TRUE`, undefined, true],
  [`${apiHost}/`, 'True', true],
  [`${apiHost}/?needMic=yes`, 'no', false],
  ['https://elsewhere.cn/html/qz-class-pet/?needMic=1', '1', false],
])('%s with needMic %s needs the microphone: %s', (address, needMic, expected) => {
  expect(needsMicrophone(address, needMic)).toBe(expected)
})

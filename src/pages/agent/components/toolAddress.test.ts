import { beforeEach, expect, it } from 'vitest'
import { apiHost } from '@/config/settings'
import { useUserStore } from '@/stores/modules/user'
import { needsMicrophone, toolAddress } from './toolAddress'

beforeEach(() =>
  useUserStore().setLoginInfo({
    token: 'a+b',
    expireTime: Date.now() + 60_000,
    userInfo: { id: 1 },
  }),
)

const tool = `${apiHost}/tool`
it.each([
  [{ htmlUrl: encodeURIComponent(`${tool}?a=1&b=%25`) }, `${tool}?a=1&b=%25&token=a%2Bb`],
  [{ htmlUrl: `${tool}?a=%25` }, `${tool}?a=%25&token=a%2Bb`],
  [{ htmlUrl: tool, homeworkId: '7' }, `${tool}?token=a%2Bb&homeworkId=7`],
  [{ htmlUrl: `${tool}?homeworkId=8`, homeworkId: '7' }, `${tool}?homeworkId=8&token=a%2Bb`],
  [{ htmlUrl: 'https://elsewhere.cn/tool' }, 'https://elsewhere.cn/tool'],
  [{ htmlUrl: 'https://elsewhere.cn', homeworkId: '7' }, 'https://elsewhere.cn?homeworkId=7'],
  [{}, ''],
])('opens %j at %s', (query, address) => {
  expect(toolAddress(query)).toBe(address)
})

it.each([
  ['https://a.cn/html/qz-class-pet/index.html', undefined, true],
  ['https://a.cn/?needMic=TRUE', undefined, true],
  ['https://a.cn/', 'True', true],
  ['https://a.cn/?needMic=yes', 'no', false],
])('%s with needMic %s needs the microphone: %s', (address, needMic, expected) => {
  expect(needsMicrophone(address, needMic)).toBe(expected)
})

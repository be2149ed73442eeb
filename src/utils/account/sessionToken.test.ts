import { expect, it } from 'vitest'
import { toolDomains } from '@/config/settings'
import { useUserStore } from '@/stores/modules/user'
import { appendSessionToken } from './sessionToken'

const own = location.origin
toolDomains.push('tools.example')

it.each([
  [`${own}/h5/a`, `${own}/h5/a?token=a%2Bb`],
  [`${own}/h5/a?b=1`, `${own}/h5/a?b=1&token=a%2Bb`],
  [`${own}/h5/a?token=c`, `${own}/h5/a?token=c`],
  [`${own}?b=1`, `${own}?b=1&token=a%2Bb`],
  [`${own}@elsewhere.example/`, `${own}@elsewhere.example/`],
  ['https://elsewhere.example/', 'https://elsewhere.example/'],
  ['https://a.tools.example/b', 'https://a.tools.example/b?token=a%2Bb'],
  ['http://tools.example/', 'http://tools.example/'],
  ['https://othertools.example/', 'https://othertools.example/'],
  ['', ''],
])('%s is shown as %s', (address, shown) => {
  const user = useUserStore()
  user.setLoginInfo({ token: 'a+b', expireTime: Date.now() + 60_000, userInfo: { id: 1 } })
  expect(appendSessionToken(address)).toBe(shown)
})

/*
 * Checks the round trip of the session token in page addresses: an address first asks for the
 * session with an empty `token`, and only the filled-in form carries the real value. The last
 * table covers the opposite direction, where a token is emptied again, also inside a nested
 * address. All cases rely on the session that is stored before each test.
 */
import { beforeEach, expect, it } from 'vitest'
import { toolDomains } from '@/config/settings'
import { useUserStore } from '@/stores/modules/user'
import { askForSession, fillInSession, withoutSession } from './sessionToken'

const own = location.origin
// Works after the import because `isVendorPage` reads this list at each call, whereas the page
// origins are computed once on loading.
toolDomains.push('tools.example')
// The plus sign shows whether the token is encoded: `a+b` must appear as `a%2Bb`.
beforeEach(() =>
  useUserStore().setLoginInfo({
    token: 'a+b',
    expireTime: Date.now() + 60_000,
    userInfo: { id: 1 },
  }),
)

it.each([
  [`${own}/h5/a`, `${own}/h5/a?token=a%2Bb`],
  [`${own}/h5/a?b=1`, `${own}/h5/a?b=1&token=a%2Bb`],
  [`${own}/h5/a?token=&b=1`, `${own}/h5/a?token=a%2Bb&b=1`],
  [`${own}/h5/a?token=c`, `${own}/h5/a?token=c`],
  [`${own}?b=1`, `${own}?b=1&token=a%2Bb`],
  [`${own}@elsewhere.example/`, `${own}@elsewhere.example/`],
  ['https://elsewhere.example/?token=', 'https://elsewhere.example/?token='],
  ['https://a.tools.example/b', 'https://a.tools.example/b?token=a%2Bb'],
  ['http://tools.example/', 'http://tools.example/'],
  ['https://othertools.example/', 'https://othertools.example/'],
  ['', ''],
])('%s, asking for the session, is shown as %s', (address, shown) => {
  const asking = askForSession(address)
  expect(asking).not.toContain('a%2Bb')
  expect(fillInSession(asking)).toBe(shown)
})

it('gives no session to a page that does not ask for it', () => {
  expect(fillInSession(`${own}/h5/a`)).toBe(`${own}/h5/a`)
})

const encoded = encodeURIComponent
it.each([
  ['/pages/zw/index?token=abc&id=1', '/pages/zw/index?token=&id=1'],
  [
    `/pages/h5/h5?toUrl=${encoded(`${own}/a?token=${encoded('a+b')}&b=1`)}&c=2`,
    `/pages/h5/h5?toUrl=${encoded(`${own}/a?token=&b=1`)}&c=2`,
  ],
  [`/pages/h5/h5?toUrl=${own}/a?token=abc#b`, `/pages/h5/h5?toUrl=${own}/a?token=#b`],
  [
    `/pages/h5/h5?toUrl=${encoded('https://elsewhere.example/join?token=abc')}`,
    `/pages/h5/h5?toUrl=${encoded('https://elsewhere.example/join?token=abc')}`,
  ],
  ['/pages/my/index', '/pages/my/index'],
])('the app keeps %s as %s', (address, kept) => {
  expect(withoutSession(address)).toBe(kept)
})

/*
 * Checks which reply a list shows when requests overlap, fail or outlast a change of teacher. The
 * replies are kept outside the composable and survive from one test to the next. Each test
 * therefore uses a list name of its own.
 */
import { expect, it } from 'vitest'
import { useUserStore } from '@/stores/modules/user'
import { useKingKong } from './useKingKong'

const signIn = (id: number) =>
  useUserStore().setLoginInfo({
    token: `token of ${id}`,
    expireTime: Date.now() + 60_000,
    userInfo: { id },
  })

it('shows the last reply on a page opened anew, but never to another teacher or after a restart', async () => {
  signIn(1)
  const before = useKingKong('tools', async () => ['essays'])
  await before.load()
  // This second instance never loads; it reads what the first one stored.
  const { reply } = useKingKong('tools', async () => [])
  expect(reply.value).toEqual(['essays'])
  expect(JSON.stringify(localStorage)).not.toContain('essays')
  signIn(2)
  expect(reply.value).toBeUndefined()
})

it('shows the first reply at once, and keeps the last when one fails, is stale or another teacher’s', async () => {
  signIn(1)
  const answers: Array<(reply: string[] | Promise<never>) => void> = []
  const request = () => new Promise<string[]>((answer) => answers.push(answer))
  const { reply, failed, load } = useKingKong('functions', request)
  const loads = [load(), load(), load()]
  // Two newer loads are running, but with nothing to show yet, even an outdated reply is stored.
  answers[0](['first'])
  await loads[0]
  expect(reply.value).toEqual(['first'])
  answers[2](['new'])
  // The second load answers after the third and is dropped, since a newer reply is there.
  answers[1](['old'])
  await Promise.all(loads)
  expect(reply.value).toEqual(['new'])

  const failing = load()
  answers[3](Promise.reject(new Error('offline')))
  await expect(failing).rejects.toThrow('offline')
  expect([reply.value, failed.value]).toEqual([['new'], true])

  const late = load()
  // The load began for teacher 1, so its answer is not stored for teacher 2.
  signIn(2)
  answers[4](['for the first teacher'])
  await late
  expect(reply.value).toBeUndefined()
})

/*
 * Tests the identity store against a stubbed service and the values stored on the phone. A new
 * Pinia over the same stored values plays a restart of the app, since the store reads them when it
 * is created. The tests centre on when the phone's identity may be replaced by the account's, and
 * when it may be sent there.
 */
import { createPinia, setActivePinia } from 'pinia'
import { describe, expect, it, vi } from 'vitest'
import { storedValues, stubService } from '@/testSupport'
import { useIdentityStore } from './identity'

/**
 * Has no role: the store adds 'TEACHER' to what it holds and sends, while the phone keeps the
 * identity as it was given.
 */
const chinese = { stage: 'PRIMARY', subject: 'Chinese' }
const subjects = [
  { value: 'Chinese', label: '语文' },
  { value: 'Art', label: null },
]

describe('label', () => {
  // The stage decides first, then the subject 'Other', then the role, so a parent with 'Other' is
  // '其他'. Only after that is the subject looked up among the loaded options: 'Music' isn't there,
  // and 'Art' was dropped for want of a label.
  it.each([
    [undefined, ''],
    [chinese, '语文老师'],
    [{ ...chinese, role: 'PARENT' }, '家长'],
    [{ ...chinese, subject: 'Other', role: 'PARENT' }, '其他'],
    [{ ...chinese, subject: 'Music' }, ''],
    [{ stage: 'KINDERGARTEN', subject: 'Kindergarten' }, '幼儿园'],
    [{ stage: 'VOCATIONAL', subject: 'University' }, '大学'],
    [{ stage: 'PRIMARY', subject: 'Art' }, ''],
  ])('of the stored %j is "%s"', async (stored, label) => {
    // Has to come before the store is created, which reads it just once.
    storedValues.set('user_current_identity', stored)
    const identity = useIdentityStore()
    stubService(() => ({ code: 200, data: subjects }))
    await identity.getSubjectListByStage('PRIMARY')
    expect(identity.identityLabel).toBe(label)
  })
})

describe('syncFromServer', () => {
  const english = { stage: 'JUNIOR', subject: 'English', role: 'TEACHER' }

  // A reply without a subject counts as no identity, as does code 1002, and the phone's own stays.
  // Of a full reply, the `id` isn't stored.
  it.each([
    { reply: { code: 200, data: { ...english, id: 7 } }, result: 'synced', held: english, logs: 0 },
    { reply: { code: 200, data: null }, result: 'none', held: chinese, logs: 0 },
    { reply: { code: 200, data: { stage: 'JUNIOR' } }, result: 'none', held: chinese, logs: 0 },
    { reply: { code: 1002 }, result: 'none', held: chinese, logs: 0 },
    { reply: { code: 500 }, result: 'failed', held: chinese, logs: 1 },
  ])('$reply gives $result', async ({ reply, result, held, logs }) => {
    const logged = vi.spyOn(console, 'error').mockImplementation(() => {})
    const identity = useIdentityStore()
    identity.setIdentity(chinese)
    stubService(() => reply)
    expect(await identity.syncFromServer()).toBe(result)
    expect(storedValues.get('user_current_identity')).toEqual(held)
    expect(logged).toHaveBeenCalledTimes(logs)
  })
})

it('sends the identity with a role, and nothing when there is none', async () => {
  const calls = stubService(() => ({ code: 200 }))
  expect(await useIdentityStore().syncToServer()).toBe(false)
  storedValues.set('user_current_identity', chinese)
  setActivePinia(createPinia())
  expect(await useIdentityStore().syncToServer()).toBe(true)
  expect(calls.map(({ body }) => body)).toEqual([{ ...chinese, role: 'TEACHER' }])
})

it.each([
  { what: 'chosen before anybody signed in', chosenBy: undefined, isSaved: true },
  { what: 'of the same teacher', chosenBy: 1, isSaved: true },
  { what: 'of another teacher on this phone', chosenBy: 2, isSaved: false },
])('an identity $what is saved to the account: $isSaved', async ({ chosenBy, isSaved }) => {
  stubService(() => ({ code: 200 }))
  const identity = useIdentityStore()
  // `setIdentity` notes this id as the chooser's. Without one, the identity counts as belonging to
  // whoever is signed in when it is sent.
  storedValues.set('userInfo', { id: chosenBy })
  identity.setIdentity(chinese)
  storedValues.set('userInfo', { id: 1 })
  expect(await identity.syncToServer()).toBe(isSaved)
  // From then on it is hers.
  storedValues.set('userInfo', { id: 3 })
  expect(await identity.syncToServer()).toBe(false)
})

it('saves nothing over an identity that could not be read, until the teacher chooses one', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const identity = useIdentityStore()
  identity.setIdentity(chinese)
  // Only reading fails. Saving would succeed, so the false below comes from the store's own mark,
  // and the list of calls proves that nothing was sent.
  const calls = stubService(({ method }) => ({ code: method === 'GET' ? 500 : 200 }))
  await identity.syncFromServer()

  // Also after a restart of the app.
  setActivePinia(createPinia())
  expect(await useIdentityStore().syncToServer()).toBe(false)
  // Choosing removes the mark that the failed reading left.
  useIdentityStore().setIdentity(chinese)
  expect(await useIdentityStore().syncToServer()).toBe(true)
  expect(calls.map(({ method }) => method)).toEqual(['GET', 'POST'])
})

it('keeps the subjects of the stage requested last, whichever reply arrives last', async () => {
  const identity = useIdentityStore()
  let answerPrimary: (reply: unknown) => void = () => {}
  // Holds back the reply for 'PRIMARY' until the one for 'SENIOR' has been shown. When it comes at
  // last, its stage is no longer the one requested, and it is dropped.
  stubService(({ path }) =>
    path.endsWith('PRIMARY')
      ? new Promise((resolve) => (answerPrimary = resolve))
      : { code: 200, data: [{ value: 'Physics', label: '物理' }] },
  )
  const primary = identity.getSubjectListByStage('PRIMARY')
  await identity.getSubjectListByStage('SENIOR')
  answerPrimary({ code: 200, data: subjects })
  await primary
  expect(identity.subjectOptions.map(({ value }) => value)).toEqual(['Physics'])
})

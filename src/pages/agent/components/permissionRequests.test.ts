/*
 * Sends permission requests as a tool would and collects the answers, which come in pairs with the
 * same requestId: 'accepted' at once, then the result. The platform's reply is mocked, while the
 * dialogs are read from the shared list.
 */
import { expect, it, vi } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import * as permissions from '@/platform/permissions'
import { answerPermissionRequests } from './permissionRequests'

const request = (name: string, requestId: unknown = 'r1') => ({
  type: 'GDW_REQUEST_PERMISSION',
  requestId,
  name,
})

it.each([
  ['android', 'granted', { granted: true, status: 'granted' }, undefined],
  [
    'android',
    'prompt',
    { granted: false, status: 'denied' },
    '需要开启麦克风权限后才能使用语音功能。',
  ],
  ['android', 'denied', { granted: false, status: 'deniedForever' }, /系统设置/],
  ['ios', 'denied', { granted: true, status: 'system' }, undefined],
] as const)('on %s, where the microphone is %s', async (device, state, result, notice) => {
  sessionStorage.setItem('device', device)
  // The iOS case is mocked as denied and still expects a grant, which shows that the platform
  // isn't asked there.
  vi.spyOn(permissions, 'requestPermission').mockResolvedValue(state)
  const answers: object[] = []
  answerPermissionRequests([JSON.stringify(request('microphone'))], (answer) =>
    answers.push(answer),
  )
  await vi.waitFor(() => expect(answers).toHaveLength(2))
  expect(answers).toEqual([
    { requestId: 'r1', phase: 'accepted' },
    { requestId: 'r1', phase: 'result', ...result },
  ])
  if (notice) expect(dialogs.modals[0].content).toMatch(notice)
  else expect(dialogs.modals).toEqual([])
})

it('refuses other permissions, and ignores what it cannot answer', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const answers: object[] = []
  // Broken JSON and null are skipped, the unknown type is only logged, and an empty requestId gets
  // no answer. Both answers therefore belong to the camera.
  const messages = ['{', null, { type: 'else' }, request('microphone', ''), request('camera')]
  answerPermissionRequests(messages, (answer) => answers.push(answer))
  await vi.waitFor(() => expect(answers).toHaveLength(2))
  expect(answers[1]).toMatchObject({ granted: false, status: 'unsupported' })
})

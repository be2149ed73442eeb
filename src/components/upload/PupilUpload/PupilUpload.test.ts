import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it } from 'vitest'
import { LostReply } from '@/api/failure'
import { useUserStore } from '@/stores/modules/user'
import { openTestPage, storedValues, stubService } from '@/testSupport'
import PupilUpload from './PupilUpload.vue'

beforeEach(() => openTestPage('/pages/index/index'))

it.each([
  // She has to leave the page to see whether the work has arrived.
  { reply: 'is lost', error: new LostReply(), isKept: true },
  { reply: 'is a refusal', error: { code: 500 }, isKept: false },
])('when the reply $reply, leaving keeps the pictures: $isKept', async ({ error, isKept }) => {
  useUserStore().setLoginInfo({
    token: 't',
    expireTime: Date.now() + 60_000,
    userInfo: { id: '1' },
  })
  stubService(() => ({ code: 200 }))
  const photo = { id: '1', status: 'success', path: '', url: 'https://cdn/1.jpg', name: '' }
  storedValues.set('unsentPictures_pupil', [photo])
  const page = mount(PupilUpload, {
    props: {
      title: '请上传学生作文',
      draftId: 'pupil',
      missing: '请上传作文图片',
      submitText: '提交作文',
      submit: () => Promise.reject(error),
      reloadOpener: () => {},
    },
  })
  const button = page.findAll('button').find((item) => item.text() === '提交作文')!
  await button.trigger('click')
  await flushPromises()
  page.unmount()
  expect(!!storedValues.get('unsentPictures_pupil')).toBe(isKept)
})

/*
 * Edits the same homework on two devices that share one server. Both load the form before either
 * saves, the computer changes one field and saves, and then the phone, whose form is out of date
 * by now, changes another. The server's record must hold both changes, for a check-in, a smart
 * homework and a scanned one.
 */
import { expect, it } from 'vitest'
import { sampleCheckins } from '@service/areas/checkin/samples'
import { sampleScanHomework } from '@service/areas/scanHomework/samples'
import { sampleSmartHomework } from '@service/areas/smartHomework/samples'
import { sampleTeacher } from '@service/school/samples'
import { openApp, openPhone } from '@e2e/support/harness'

it('keeps what a teacher changes on her phone and on her computer', async () => {
  const phone = await openApp({ teacher: sampleTeacher })
  const { server } = phone
  // Connects to the server that the first device has started; a second openApp would not share its
  // records.
  const computer = await openPhone(server.url, { teacher: sampleTeacher })
  /** Both are open before either has saved. */
  async function open(path: string) {
    for (const { page } of [computer, phone]) await page.goto(new URL(path, server.url).href)
  }

  const { notStarted } = sampleCheckins(server)
  await open(`/pages/homework/clock/index?checkInId=${notStarted.id}`)
  // The order matters: the phone still holds the old description when it saves the name. Sending
  // its whole form as loaded would undo 朗读二十分钟.
  for (const [device, field, text] of [
    [computer, '请写打卡要求', '朗读二十分钟'],
    [phone, '请输入打卡名称', '晨读'],
  ] as const) {
    await device.type(field, text)
    await device.tap('保存')
    await device.tap('确定')
    await device.see('已保存')
  }
  expect(notStarted).toMatchObject({ name: '晨读', details: { description: '朗读二十分钟' } })

  const { open: smart } = sampleSmartHomework(server)
  await open(`/pages/homework/smart/index?homeworkId=${smart.id}`)
  for (const [device, field, text] of [
    [computer, '请写任务要求', '写在本子上'],
    [phone, '请输入作业标题', '观潮（二）'],
  ] as const) {
    await device.type(field, text)
    await device.tap('保存')
    await device.see('保存成功')
  }
  expect(smart).toMatchObject({ name: '观潮（二）', details: { description: '写在本子上' } })

  // Pupils have been rated by the levels of this one.
  const { copybook } = sampleScanHomework(server)
  await open(`/pages/homework/scan/new?homeworkId=${copybook.id}`)
  // Renames the first level on the computer only. The phone saves the title later and still has
  // the old name of that level in its form.
  await computer.page.getByPlaceholder('规则名称').first().fill('非常好')
  await computer.tap('保存修改')
  await computer.see('保存成功')
  await phone.type('请输入作业名称', '抄写本')
  await phone.tap('保存修改')
  await phone.see('保存成功')
  // The other levels are left open, so the check holds whatever stands beside the renamed one.
  expect(copybook).toMatchObject({
    name: '抄写本',
    details: {
      rule: {
        ruleItems: expect.arrayContaining([expect.objectContaining({ itemName: '非常好' })]),
      },
    },
  })
})

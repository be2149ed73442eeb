// @vitest-environment node
import JSZip from 'jszip'
import { expect, it, onTestFinished, vi } from 'vitest'
import { WebSocket } from 'ws'
import { startTestService, timeToDraw } from '@service/testing'
import { closeSockets } from './answers/stream'

/**
 * The tests share this one service, so each test that needs a chat creates its own.
 */
const { server, call, colleague } = await startTestService({ clockSpeed: 20 })
const path = '/user/agent/teaching'
const first = { userContent: '', isReason: false, isFirst: true }

const fileList = [{ name: '教参.pdf', url: 'https://a.cn/1.pdf', fileType: 'file', index: 0 }]
const answer = (title: string, content: string) => ({ title, content, fileList: [] })
const form = [answer('年级', '四年级'), answer('课题', '观潮'), answer('课时', '3')]

async function createChat() {
  // The upload entry has files but no content. It isn't required, and its place in the array
  // doesn't matter to the check of the required fields ahead of it.
  const filled = [...form, { title: '参考资料', content: '', fileList }]
  const { data } = await call('POST', `${path}/create/form/lessonPlan`, { form: filled })
  return data as string
}

/** What arrives at a socket of the chat. */
async function listen(chatId: string) {
  // Only the first "http" is replaced, which makes ws of http and would make wss of https.
  const socket = new WebSocket(`${server.urlOf('/xcx/api').replace('http', 'ws')}/model/${chatId}`)
  onTestFinished(() => socket.terminate())
  const frames: Array<{ type?: string; botType?: string; result?: string }> = []
  // Attached before the wait for `open`, so that no early frame is missed.
  socket.on('message', (data) => frames.push(JSON.parse(String(data))))
  let isOpen = false
  socket.on('open', () => (isOpen = true))
  socket.on('close', () => (isOpen = false))
  // An error ahead of `open` rejects, which the last test relies on when the service refuses the
  // socket.
  await new Promise((resolve, reject) => socket.once('open', resolve).once('error', reject))
  // Looks at the last frame only. A socket that has already seen one answer end would pass at
  // once, so a second answer needs a new listener.
  const ended = () => vi.waitFor(() => expect(frames.at(-1)?.type).toBe('END'), { timeout: 20_000 })
  // Joins the pieces of the answer proper; hearts, the reason and the end count as empty strings.
  const text = () => frames.map(({ botType, result }) => (botType === 'Bot' ? result : '')).join('')
  return { frames, ended, text, isOpen: () => isOpen }
}

const readChat = async (id: string) => (await call('POST', `${path}/chatMsgList/${id}`)).data

it('refuses a form without a required answer', async () => {
  const refused = await call('POST', `${path}/create/form/lessonPlan`, { form: [form[0]] })
  expect(refused).toMatchObject({ code: 400, msg: '请填写课题' })
})

it('streams an answer to every listener, and stores it with the files of the form', async () => {
  const id = await createChat()
  // Has to listen before `generate`: frames go to the sockets present at that moment and aren't
  // repeated for later ones.
  const early = await listen(id)
  expect(await readChat(id)).toMatchObject({ isFirstMsg: true, chatMsgList: [] })
  const { data: answerId } = await call('POST', `${path}/generate/${id}`, first)
  // A second request straight after the first is refused with 1003 and must not add messages; the
  // count of 2 below would show it.
  expect((await call('POST', `${path}/generate/${id}`, first)).code).toBe(1003)
  // Waits until part of the text has come, so that the next listener joins in the middle of the
  // answer.
  await vi.waitFor(() => expect(early.text()).toContain('第1课时'), { timeout: 20_000 })
  const late = await listen(id)
  await Promise.all([early.ended(), late.ended()])

  const { isFirstMsg, chatMsgList } = await readChat(id)
  expect([isFirstMsg, chatMsgList.length]).toEqual([false, 2])
  // A file with a `url` and no `imgUrl` is filed as a document, and appears with the question
  // rather than with the answer.
  expect(chatMsgList[0].contentJson).toEqual([{ name: '教参.pdf', fileUrl: 'https://a.cn/1.pdf' }])
  expect(chatMsgList[1]).toMatchObject({ id: answerId, role: 1, content: early.text() })
  expect(early.text()).toContain('| 课题 | 观潮 |')
  // The late socket gets no replay, so its text must be the tail of the whole.
  expect(early.text().endsWith(late.text())).toBe(true)
  // A heart goes out ahead of pieces 0, 25, 50 and so on, so even a short answer has one.
  expect(early.frames.map(({ type }) => type)).toContain('HEART')

  const again = await listen(id)
  await call('POST', `${path}/refresh/${id}/${answerId}`, { ...first, isFirst: false })
  await again.ended()
  // Still at index 1: the rewritten answer takes the place of the old one instead of following it.
  expect((await readChat(id)).chatMsgList[1].content).toContain('第2稿')
})

it('writes an answer as a Word document and as plain text', timeToDraw, async () => {
  const id = await createChat()
  const listener = await listen(id)
  const { data: answerId } = await call('POST', `${path}/generate/${id}`, first)
  await listener.ended()
  // Plain `fetch` instead of `call`, to show that the export works without a session.
  const reply = await fetch(server.urlOf(`/xcx/api/user/agent/export/wordV3/${answerId}`))
  // A .docx file is a zip archive, and its body text is in word/document.xml.
  const document = await JSZip.loadAsync(await reply.arrayBuffer())
  const xml = await document.file('word/document.xml')!.async('text')
  for (const part of ['第3课时', '<w:tbl>', '1. 课前请同学们']) expect(xml).toContain(part)
  // The bold marks of the Markdown must have become formatting.
  expect(xml).not.toContain('**')
  const { data: text } = await call('GET', `/user/agent/export/toWord/${answerId}`)
  expect(text).toContain('教学目标：读懂“观潮”')
})

it('keeps a chat to its teacher, and closes its sockets when it is deleted', async () => {
  const id = await createChat()
  const listener = await listen(id)
  // The colleague gets the same code as for a chat that doesn't exist.
  expect((await colleague('POST', `${path}/chatMsgList/${id}`)).code).toBe(1002)
  expect((await colleague('POST', `${path}/generate/${id}`, first)).code).toBe(1002)
  await call('POST', `${path}/delete/${id}`)
  // Deleting the chat runs the table's `onDelete`, which terminates its sockets; the client learns
  // of it a little later, hence the wait.
  await vi.waitFor(() => expect(listener.isOpen()).toBe(false))
  // Applies to one connection only, the one that the next line tries to open.
  server.faults.add({ path: '/model/', kind: 'refuse', times: 1 })
  await expect(listen(await createChat())).rejects.toThrow()
  // Without a chat id this closes whatever sockets are left in the service.
  closeSockets(server.state)
})

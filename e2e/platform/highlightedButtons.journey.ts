/*
 * Plays a teacher who taps whatever button is highlighted, without reading, while the reply to her
 * request gets lost, and then checks the server's state for duplicates. Each entry of `asked`
 * describes one form: where it opens, which request it sends, how to fill it and how to list what
 * the server stored. publishInAHurry runs the same taps over such an entry, while its caller
 * decides how the reply gets lost: by a fault on the server or by aborting the request in the
 * browser. Creating a class follows steps of its own and is checked by a count.
 */
import { expect, it } from 'vitest'
import { workComments } from '@service/areas/commonHomework/records'
import { sampleCommonHomework } from '@service/areas/commonHomework/samples'
import { wordQuestions } from '@service/areas/wordQuestions/records'
import type { LocalServer } from '@service/server'
import { classes } from '@service/school/classes'
import { allHomework } from '@service/school/homework/homework'
import { sampleClasses, sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

type App = Awaited<ReturnType<typeof openApp>>

async function openForm(path: string) {
  const app = await openApp({ teacher: sampleTeacher, path })
  // Matches any message, since the tests below cut or abort requests on purpose.
  app.allowErrors(/.*/)
  const { page } = app
  /** Without reading: that of the question, else of the sheet, else of the page. */
  async function tapHighlighted() {
    // A locator is looked up anew at each use, so this one serves the question, the sheet and the
    // page alike.
    const highlighted = page.locator('.van-button--primary').filter({ visible: true })
    const question = page.getByRole('alertdialog')
    if (await question.count()) {
      // Without last(), the click fails if the question highlights more than one button, so a
      // question has to have a single highlighted answer.
      await question.locator(highlighted).click()
      // While it closes, it would take the next tap, too.
      return question.waitFor({ state: 'hidden' })
    }
    const inSheet = page.locator('.van-popup').filter({ visible: true }).locator(highlighted)
    // count() doesn't wait: what is visible at this moment decides between sheet and page. Of
    // several matches, the last in the document gets the tap.
    return ((await inSheet.count()) ? inSheet : highlighted).last().click()
  }
  return { ...app, tapHighlighted }
}

/**
 * Both wordings that the journey types, 秋天 and the correction 秋天的词, start with this prefix. A
 * second record would therefore show up as a second name, whichever wording it carries.
 */
const named = (server: LocalServer) =>
  allHomework(server.state)
    .filter(({ name }) => name.startsWith('秋天'))
    .map(({ name }) => name)
const chooseClass = ({ page, server }: App) =>
  page.getByRole('checkbox', { name: sampleClasses(server).poplars.name }).click()

interface Kind {
  what: string
  path: string
  /**
   * The end of the request's path. It selects the request to lose, both in the server's faults and
   * in the browser's route pattern.
   */
  call: string
  /**
   * Placeholder of the field for the name. Its disappearance also tells that the form is gone.
   */
  title: string
  /** Leads to the form, where the page shows another one first. */
  open?: (app: App) => Promise<unknown>
  /**
   * Fills in what is entered besides the title, after the title has been typed.
   */
  fill: (app: App) => Promise<unknown>
  /**
   * Reads the server's state, not the page, so it shows what really arrived.
   */
  names: (server: LocalServer) => string[]
}

const asked: Kind[] = [
  {
    what: 'common homework',
    path: '/pages/homework/common/index',
    call: 'homework/create/v2',
    title: '请输入作业名称',
    fill: chooseClass,
    names: named,
  },
  {
    what: 'homework that the AI marks',
    path: '/pages/homework/smart/index',
    call: 'create/smart',
    title: '请输入作业标题',
    fill: chooseClass,
    names: named,
  },
  {
    what: 'essay homework',
    path: '/pages/zw/upload/index',
    call: 'homework/manage/createV2',
    title: '请输入作文名称(不会对批改有影响)',
    open: ({ page }) => page.getByText('班级上传').click(),
    fill: chooseClass,
    names: named,
  },
  {
    what: 'a check-in',
    path: '/pages/homework/clock/index',
    call: 'checkin/task/create',
    title: '请输入打卡名称',
    async fill(app) {
      await app.type('请写打卡要求', '大声朗读十分钟。')
      await chooseClass(app)
    },
    names: named,
  },
  {
    what: 'a word question',
    path: '/pages/zc/chinese/dictation/showPage',
    call: 'dictation/save',
    title: '请输入题目名称',
    fill: ({ page }) => page.getByLabel(/^请输入需要默写的词语/).fill('小草\n'),
    names: ({ state }) =>
      wordQuestions(state)
        .filter(({ name }) => name.startsWith('秋天'))
        .map(({ name }) => name),
  },
  {
    what: 'a comment',
    path: '/pages/index/index',
    call: 'record/comment',
    title: '请输入评语，非必填',
    // The form for a comment is reached from the detail page of a homework, so `path` only starts
    // the app and this goes on from there.
    async open({ page, server }) {
      const { id } = sampleCommonHomework(server).open
      await page.goto(`${server.url}/pages/homework/common/detail?homeworkId=${id}`)
      await page.getByRole('button', { name: '点评', exact: true }).first().click()
    },
    // The comment itself goes into the field that `title` names, so nothing is left to fill in.
    fill: async () => {},
    names: ({ state }) =>
      workComments(state)
        .filter(({ content }) => content.startsWith('秋天'))
        .map(({ content }) => content),
  },
]

/** The first reply doesn't come; she corrects a word, and goes on tapping until the form is gone. */
async function publishInAHurry(
  { path, title, open, fill }: Kind,
  loseReply: (app: App) => unknown,
) {
  const app = await openForm(path)
  const { page, type, see, tapHighlighted } = app
  await open?.(app)
  await type(title, '秋天')
  await fill(app)
  // Set up after the form is filled and just before the first tap that publishes, so that this
  // request is the one that gets lost.
  await loseReply(app)
  // tapHighlighted picks its target from what is on the screen, so the see() calls in between
  // matter: they wait for the message before the next tap chooses a button.
  await tapHighlighted()
  await see('没有收到回复')
  await tapHighlighted()
  // Changes the title after the first request has gone out, so the stored wording tells which
  // attempt the server has kept.
  await type(title, '秋天的词')
  await tapHighlighted()
  await see('可能已经提交')
  await tapHighlighted()
  await page.getByPlaceholder(title).waitFor({ state: 'hidden' })
  return app
}

it.each(asked)(
  'adds $what once, although the reply gets lost and she reads nothing',
  async (kind) => {
    const { server } = await publishInAHurry(kind, (app) =>
      app.server.faults.add({ path: kind.call, kind: 'cut', times: 1 }),
    )
    // The cut request did reach the server, which therefore has the first wording. 秋天的词, or a
    // second entry, would mean that one of the later taps had published again.
    expect(kind.names(server)).toEqual(['秋天'])
  },
)

it('can still publish what has never arrived, with her latest words', async () => {
  const [kind] = asked
  // An aborted request never gets to the server, unlike one whose reply is cut. With `times: 1`
  // the route then lets later requests through.
  const { page, server, tap, see, tapHighlighted } = await publishInAHurry(kind, (app) =>
    app.page.route(`**/${kind.call}`, (route) => route.abort(), { times: 1 }),
  )
  // Nothing was stored, although the form has closed: the hurried taps did not send the words a
  // second time.
  expect(kind.names(server)).toEqual([])

  await page.goto(server.url + kind.path)
  // The form, opened anew, offers the words that were not found on the server. They come back as
  // she last corrected them, hence 秋天的词 below.
  await tap('没有找到，恢复')
  await tapHighlighted()
  await see('发布成功')
  expect(kind.names(server)).toEqual(['秋天的词'])
})

it('finds out by itself about a class', async () => {
  const app = await openForm('/pages/class/index')
  const { page, server, tap, see, tapHighlighted } = app
  // Counts anew at each call, so the same function gives the number before and after.
  const count = () => classes(server.state).all().length
  const before = count()
  await tap('创建班级')
  await page.getByRole('button', { name: '请选择' }).click()
  await page.getByRole('dialog', { name: '选择年级' }).getByRole('button', { name: '确定' }).click()
  server.faults.add({ path: 'class/manage/create', kind: 'cut', times: 1 })
  await tapHighlighted()
  await see('没有收到回复')
  await tapHighlighted()
  await tapHighlighted()
  await see('班级创建成功')
  // One more class, from the request whose reply was cut; the taps after it must not have created
  // another.
  expect(count()).toBe(before + 1)
})

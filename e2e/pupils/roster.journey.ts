/*
 * Changes class rosters through the app and compares them with the service's state. `openClass`
 * opens the page of one sample class and returns the app's helpers with `namesIn`, which reads a
 * roster straight from the server. One journey imports pupils from files and text, the other adds,
 * edits and moves single pupils and removes a parent.
 */
import { utils, write } from '@e965/xlsx'
import { expect, it } from 'vitest'
import { sampleParents } from '@service/areas/classes/parents'
import { pupilsOf, type SchoolClass } from '@service/school/classes'
import { sampleClasses, sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

async function openClass(name: 'sunflowers' | 'poplars') {
  const app = await openApp({ teacher: sampleTeacher })
  const classes = sampleClasses(app.server)
  const path = `/pages/class/classAdmin/index?classId=${classes[name].id}&device=ios`
  await app.page.goto(app.server.url + path)
  // Gives `安可 901`, or just `安康` for a pupil without a number, as the trailing space is trimmed.
  const namesIn = ({ id }: SchoolClass) =>
    pupilsOf(app.server.state, id).map((pupil) => `${pupil.name} ${pupil.studentNo}`.trim())
  return { ...app, classes, namesIn }
}

function spreadsheet(rows: string[][], extension: 'xlsx' | 'xls') {
  const book = utils.book_new()
  utils.book_append_sheet(book, utils.aoa_to_sheet([['姓名', '学号'], ...rows]))
  // The library's name for the binary format of older .xls files is `biff8`.
  const bookType = extension === 'xls' ? 'biff8' : extension
  const buffer: Buffer = write(book, { type: 'buffer', bookType })
  // The ending is in capitals and the type is empty, so the page must accept a file such as
  // `四年级.XLSX` without help from its type.
  return { name: `四年级.${extension.toUpperCase()}`, mimeType: '', buffer }
}

it('fills a roster from an .xlsx, an .xls and a pasted text', async () => {
  const { page, tap, type, see, classes, namesIn } = await openClass('poplars')
  const before = namesIn(classes.poplars).length
  const startEntry = async () => {
    await tap('批量操作')
    await tap('批量导入')
  }
  async function upload(rows: string[][], extension: 'xlsx' | 'xls') {
    const chooser = page.waitForEvent('filechooser')
    await page.getByRole('button', { name: '点击此处上传 Excel 文件' }).click()
    await (await chooser).setFiles(spreadsheet(rows, extension))
  }

  await startEntry()
  await tap('下载标准模板')
  await page.getByRole('dialog', { name: '学生名单模板.xlsx' }).waitFor()
  await page.goBack()
  await upload(
    [
      ['安可', '901'],
      ['', '902'],
      ['安宁', '903'],
    ],
    'xlsx',
  )
  await see('解析完成！(3/3行)')
  await tap('异常 (1)')
  await see('缺少姓名')
  await tap('关闭')
  // Of the three rows, the one without a name is left out: 3 - 1 = 2 new pupils.
  await see(`学生名单(${before + 2}人)`)

  await startEntry()
  await see('导入成功！')
  await upload(
    [
      ['安可', '901'],
      ['安然', ''],
    ],
    'xls',
  )
  await see('解析完成！(2/2行)')
  // `安可 901` came with the first file, so this one adds only `安然`, still without a number.
  await see('该学生已在名单中')
  await tap('关闭')

  await startEntry()
  // The first line has a space within the name, so only its last part is the number. The third
  // line gives a number to the `安然` who is already listed.
  await type('方式二：手动输入学生名单（支持粘贴）', '扎西 次仁 904\n安康\n安然 905')
  await tap('确定并录入学生')
  await see('是同一名学生吗？')
  await tap('合并')
  // Two from the first file, one from the second and two from the text; the merged `安然` isn't
  // counted again.
  await see(`学生名单(${before + 5}人)`)
  const added = namesIn(classes.poplars).slice(before)
  expect(added).toEqual(['安可 901', '安宁 903', '安然 905', '扎西 次仁 904', '安康'])
})

it('adds and edits a pupil, moves one to another class and removes a parent', async () => {
  const { page, server, tap, type, see, classes, namesIn } = await openClass('sunflowers')
  const { sunflowers, poplars } = classes
  const [first, second] = pupilsOf(server.state, sunflowers.id)
  const openMenu = (name: string) => page.getByRole('button', { name: `${name}：更多操作` }).click()

  await tap('单个添加')
  await type('请填写学生姓名', ' 安 可 ')
  // Spaces around and within the name and the number are dropped on adding: the roster then has
  // `安可 901`.
  await type('请填写学生学号（非必填）', '9 01')
  await tap('确定')
  await see('学生名单(43人)')
  expect(namesIn(sunflowers).at(-1)).toBe('安可 901')
  await openMenu(first.name)
  await tap('编辑')
  // Unlike on adding, the space within the name is still shown after an edit.
  await type('请填写学生姓名', '安 宁')
  await tap('确定')
  await see('编辑成功')
  await see('安 宁')

  await openMenu(second.name)
  await tap('转班')
  await page.getByRole('button', { name: poplars.name }).click()
  await tap('确认并换班')
  await see(`确认将${second.name}等1名学生转入“${poplars.name}”吗？`)
  await tap('确认转班')
  // The added pupil had made it 43, and the move takes one away again.
  await see('学生名单(42人)')
  expect(namesIn(poplars)).toContain(`${second.name} ${second.studentNo}`)

  const [[mother]] = sampleParents(server)
  await tap('已绑定 · 3位家长')
  await page.getByRole('button', { name: '移除' }).first().click()
  // Removing the parent who was bound first brings up a warning, which has to be confirmed.
  await see(`${mother.identityName}（${mother.nickName}）是最先绑定的家长`)
  await tap('确定')
  await see('已移除')
  await see('已绑定 · 2位家长')
})

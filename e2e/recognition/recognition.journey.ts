/*
 * Two journeys around handing in essays on paper. The first uploads four photos, lets the service
 * recognise one of them and assigns two of the failed ones to a pupil by hand, then compares the
 * stored pictures and their order. The second downloads printable paper, once with a failing file
 * and once with a working one.
 */
import { createCanvas } from '@napi-rs/canvas'
import { expect, it } from 'vitest'
import { essays } from '@service/areas/essays/records'
import { sampleEssayHomework } from '@service/areas/essays/samples'
import { outcomes, recognitionRuns } from '@service/areas/recognition/runs'
import { sampleTeacher } from '@service/school/samples'
import { worksIn } from '@service/school/works/works'
import { openApp } from '@e2e/support/harness'

/**
 * Four plain pictures with a lightness of 0%, 20%, 40% and 60%, so that no two files are the same.
 */
const photos = Array.from({ length: 4 }, (_, index) => {
  const canvas = createCanvas(300, 400)
  const context = canvas.getContext('2d')
  context.fillStyle = `hsl(0 0% ${index * 20}%)`
  context.fillRect(0, 0, 300, 400)
  return { name: `${index}.jpg`, mimeType: 'image/jpeg', buffer: canvas.toBuffer('image/jpeg') }
})

it("recognises a class's pages, and hands in by hand what has no name", async () => {
  const { page, server, tap, see } = await openApp({ teacher: sampleTeacher, clockSpeed: 8 })
  const { id: homeworkId } = sampleEssayHomework(server).open
  const handedIn = () => worksIn(server.state, essays, { homeworkId })
  const before = handedIn().length
  // Has to be set before the upload, as it decides what the next recognition finds. Here it leads
  // to one work handed in and three failed pages.
  outcomes(server.state).next = { pages: [0, 1, 0, 0] }

  await page.goto(`${server.url}/pages/homework/detail/index?homeworkId=${homeworkId}`)
  await page.getByRole('tab', { name: '已上传' }).click()
  await tap('自动识别批量上传')
  // While the storage requests are held, the button counts 0 finished pictures and tapping it must
  // bring the request to wait. After the release it counts 4.
  const release = server.faults.hold(/^\/storage\/$/)
  await tap('添加图片')
  const chooser = page.waitForEvent('filechooser')
  await tap('从相册中选取')
  await (await chooser).setFiles(photos)
  await tap('确定提交（0张图）')
  await see('请等待所有图片上传完成')
  release()
  await tap('确定提交（4张图）')
  await see('作文自动识别中…可退出稍后查看')
  await see('上传成功')
  expect(handedIn()).toHaveLength(before + 1)

  // The third page comes before the first, and the fourth is somebody else's.
  await tap('手动归类识别失败图片')
  const mark = (position: number) =>
    page.getByRole('checkbox', { name: `选择第${position}张图片`, exact: true })
  // Position 3 is marked and then unmarked, which leaves 2 and 1 in that order. The recognised
  // page is missing from this sheet, so positions 1, 2 and 3 are pages[0], pages[2] and pages[3].
  for (const position of [3, 2, 1, 3]) await mark(position).click()
  // Position 2 was marked second, and moves up to 1 when position 3 is dropped.
  expect(await mark(2).textContent()).toBe('1')
  await tap('下一步，选择学生')
  const pupil = page.getByRole('button', { name: /选择$/ }).filter({ visible: true }).first()
  // The button's text ends with the word for choosing. What is left is the pupil's name, which the
  // confirmation and the stored work are matched against.
  const name = (await pupil.textContent())!.replace(/选择$/, '').trim()
  await pupil.click()
  await tap('确认上传')
  await see(`是否确认选择${name}上传`)
  await tap('确定')
  await see('提交成功')

  // The sheet of failed pages is back, for the next pupil.
  await expect.poll(() => page.getByRole('checkbox').filter({ visible: true }).count()).toBe(1)
  const pages = recognitionRuns(server.state)
    .get(homeworkId)!
    .pages.map(({ imgUrl }) => imgUrl)
  const essay = handedIn().find((work) => work.name === name)!
  expect(essay.answer.userImgAnswerList.map(({ imgUrl }) => imgUrl)).toEqual([pages[2], pages[0]])

  await tap('关闭')
  await tap('返回')
  await see(name)
})

it('offers paper to print, or its address when the file cannot be loaded', async () => {
  const { page, server, tap, see, allowErrors } = await openApp({ teacher: sampleTeacher })
  const { id } = sampleEssayHomework(server).open
  await page.goto(`${server.url}/pages/homework/upload/gridPaper?homeworkId=${id}`)
  await page.getByRole('tab', { name: '多栏稿纸（自动分割）' }).click()
  await tap('点击下载稿纸')
  // Spoils one download, which makes the page copy the address instead. The second tap on the same
  // paper gets the real file, and a canvas appears.
  server.faults.add({ path: '/cdn/resource/', kind: 'notJson', times: 1 })
  allowErrors(/Failed to load resource/)
  await tap('A4-1栏-320字')
  await see('链接已复制到粘贴板，可将链接打开到任意浏览器下载')
  await tap('知道啦')
  await tap('A4-1栏-320字')
  await page.locator('canvas').filter({ visible: true }).first().waitFor()
})

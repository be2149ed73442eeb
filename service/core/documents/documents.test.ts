// @vitest-environment node
import JSZip from 'jszip'
import { getDocument } from 'pdfjs-dist/legacy/build/pdf.mjs'
import { expect, it } from 'vitest'
import { timeToDraw } from '@service/testing'
import { archive, pdfDocument, spreadsheet, wordDocument, type Report } from '.'

/**
 * The colon in 10:05 stands between digits, the case for which the PDF writer draws a colon alone.
 */
const comment = '“秋天来了……”《秋天的雨》写得好！（10:05）——妈妈说：真棒、真好；对吗？'
const rows = [
  ['姓名', '得分'],
  ['王小明', 95.5],
  ['李雷', null],
]
/**
 * Has every kind of part except a centred or right-aligned line. The picture's bytes can't be
 * decoded, so the message for a missing picture is expected in its place.
 */
const report: Report = {
  title: '作文批改报告',
  note: '样例',
  parts: [
    { chapter: '王小明' },
    { heading: '成绩' },
    { table: rows },
    { newPage: true },
    comment,
    { picture: Buffer.from('none') },
    { chapter: '李雷' },
    { label: '建议', text: '多读书' },
  ],
}

const unzip = async (file: Buffer, part: string) =>
  (await JSZip.loadAsync(file)).file(part)!.async('string')

it(
  'writes a report that Word opens, with the name of its reader on every page',
  timeToDraw,
  async () => {
    const file = await wordDocument(report)
    // Dropping the tags joins neighbouring paragraphs and cells without a space, as in the
    // expected text.
    const textOf = async (part: string) =>
      (await unzip(file, `word/${part}.xml`)).replace(/<.*?>/g, '')
    // Title and note come twice, because each chapter begins with them. The score that is null
    // leaves nothing behind 李雷.
    expect(await textOf('document')).toBe(
      `作文批改报告样例成绩姓名得分王小明95.5李雷${comment}（图片无法显示）作文批改报告样例建议　多读书`,
    )
    expect([await textOf('header1'), await textOf('header2')]).toEqual(['王小明', '李雷'])
  },
)

it('writes a PDF whose text can be copied, marks and times included', timeToDraw, async () => {
  const bytes = new Uint8Array(await pdfDocument(report))
  const pdf = await getDocument({ data: bytes, verbosity: 0 }).promise
  const textOf = async (page: number) => {
    const { items } = await (await pdf.getPage(page)).getTextContent()
    // Trimming also removes the wide space after the label 建议, which the Word text above keeps.
    return items.map((item) => ('str' in item ? item.str.trim() : '')).join('')
  }
  // The digit at the end is the page number. The third page has 1 again, because a chapter
  // restarts the count.
  expect(await textOf(1)).toBe('王小明作文批改报告样例成绩姓名得分王小明95.5李雷1')
  expect(await textOf(2)).toBe(`王小明${comment}（图片无法显示）2`)
  expect(await textOf(3)).toBe('李雷作文批改报告样例建议多读书1')
  await pdf.loadingTask.destroy()
})

it('writes a spreadsheet whose scores are numbers', timeToDraw, async () => {
  const file = await spreadsheet([{ name: '三年级/2班', rows }])
  expect(await unzip(file, 'xl/workbook.xml')).toContain('name="三年级 2班"')
  expect(await unzip(file, 'xl/worksheets/sheet1.xml')).toContain('<v>95.5</v>')
})

it('packs files of the same name beside each other', timeToDraw, async () => {
  const file = (text: string) => ({ name: '王小明.txt', bytes: Buffer.from(text) })
  const packed = await archive([file('一'), file('二')])
  // The first file keeps its name; only the later one gets a number.
  expect(await unzip(packed, '王小明.txt')).toBe('一')
  expect(await unzip(packed, '王小明(2).txt')).toBe('二')
})

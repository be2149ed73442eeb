// @vitest-environment node
import JSZip from 'jszip'
import { getDocument } from 'pdfjs-dist/legacy/build/pdf.mjs'
import { expect, it } from 'vitest'
import { timeToDraw } from '@service/testing'
import { archive, pdfDocument, spreadsheet, wordDocument, type Report } from '.'

const comment = '“秋天来了……”《秋天的雨》写得好！（10:05）——妈妈说：真棒、真好；对吗？'
const rows = [
  ['姓名', '得分'],
  ['王小明', 95.5],
  ['李雷', null],
]
const report: Report = {
  title: '作文批改报告',
  parts: [
    { heading: '成绩' },
    { table: rows },
    { newPage: true },
    comment,
    { picture: Buffer.from('none') },
  ],
}

const unzip = async (file: Buffer, part: string) =>
  (await JSZip.loadAsync(file)).file(part)!.async('string')

it('writes a report that Word opens', timeToDraw, async () => {
  const text = (await unzip(await wordDocument(report), 'word/document.xml')).replace(/<.*?>/g, '')
  expect(text).toBe(`作文批改报告成绩姓名得分王小明95.5李雷${comment}（图片无法显示）`)
})

it('writes a PDF whose text can be copied, marks and times included', timeToDraw, async () => {
  const bytes = new Uint8Array(await pdfDocument(report))
  const pdf = await getDocument({ data: bytes, verbosity: 0 }).promise
  const textOf = async (page: number) => {
    const { items } = await (await pdf.getPage(page)).getTextContent()
    return items.map((item) => ('str' in item ? item.str.trim() : '')).join('')
  }
  expect(await textOf(1)).toBe('作文批改报告成绩姓名得分王小明95.5李雷1')
  expect(await textOf(2)).toBe(`${comment}（图片无法显示）2`)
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
  expect(await unzip(packed, '王小明.txt')).toBe('一')
  expect(await unzip(packed, '王小明(2).txt')).toBe('二')
})

import type { FileChild } from 'docx'
import { missingPicture, preparePicture } from './picture'
import { cellText, columnWidths, type Cell, type Report, type ReportPart } from './report'

/** Pixels between the margins of an A4 page. */
const textWidth = 600
const tallestPicture = 820

const edges = { center: 'CENTER', end: 'RIGHT' } as const

/** A report as a Word document (docx). */
export async function wordDocument({ title, parts }: Report): Promise<Buffer> {
  const docx = await import('docx')
  const {
    AlignmentType,
    Document,
    Footer,
    HeadingLevel,
    LineRuleType,
    Packer,
    PageNumber,
    Paragraph,
    TextRun,
  } = docx

  const children: FileChild[] = [
    new Paragraph({ text: title, heading: HeadingLevel.TITLE, alignment: AlignmentType.CENTER }),
  ]
  for (const part of parts) children.push(await write(part))

  const footer = new Paragraph({
    alignment: AlignmentType.CENTER,
    children: [new TextRun({ children: [PageNumber.CURRENT], size: 18 })],
  })
  const font = { ascii: 'Times New Roman', hAnsi: 'Times New Roman', eastAsia: '宋体' }
  const black = { font: { ...font, eastAsia: '黑体' }, color: '1F2937', bold: true }
  const document = new Document({
    title,
    styles: {
      default: {
        document: {
          run: { font, size: 24 },
          paragraph: { spacing: { line: 300, lineRule: LineRuleType.AUTO, after: 80 } },
        },
        title: { run: { ...black, size: 36 }, paragraph: { spacing: { after: 240 } } },
        heading1: {
          run: { ...black, size: 28 },
          paragraph: { spacing: { before: 240, after: 120 } },
        },
      },
    },
    sections: [{ children, footers: { default: new Footer({ children: [footer] }) } }],
  })
  return Packer.toBuffer(document)

  async function write(part: ReportPart): Promise<FileChild> {
    if (typeof part === 'string') return paragraph(part)
    if ('line' in part)
      return new Paragraph({ text: part.line, alignment: AlignmentType[edges[part.at]] })
    if ('heading' in part) {
      return new Paragraph({ text: part.heading, heading: HeadingLevel.HEADING_1, keepNext: true })
    }
    if ('table' in part) return table(part.table)
    if ('picture' in part) return picture(part.picture)
    // The page break itself takes no space on the new page.
    const spacing = { line: 1, lineRule: LineRuleType.EXACT, after: 0 }
    return new Paragraph({ pageBreakBefore: true, spacing })
  }

  function paragraph(text: string) {
    const lines = text.split('\n')
    return new Paragraph({
      children: lines.map((line, index) => new TextRun({ text: line, break: Number(index > 0) })),
    })
  }

  function table(rows: Cell[][]) {
    const { ShadingType, Table, TableCell, TableRow, WidthType } = docx
    const widths = columnWidths(rows)
    const total = widths.reduce((sum, width) => sum + width, 0)
    const cell = (value: Cell, column: number, isHead: boolean) =>
      new TableCell({
        width: { size: (widths[column] / total) * 100, type: WidthType.PERCENTAGE },
        margins: { top: 60, bottom: 60, left: 100, right: 100 },
        shading: isHead ? { type: ShadingType.CLEAR, fill: 'EEF2F1' } : undefined,
        children: [
          new Paragraph({
            children: [new TextRun({ text: cellText(value), bold: isHead, size: 21 })],
          }),
        ],
      })
    return new Table({
      width: { size: 100, type: WidthType.PERCENTAGE },
      rows: rows.map(
        (row, index) =>
          new TableRow({
            tableHeader: index === 0,
            cantSplit: true,
            children: widths.map((_, column) => cell(row[column], column, index === 0)),
          }),
      ),
    })
  }

  async function picture(bytes: Buffer) {
    const prepared = await preparePicture(bytes)
    if (!prepared) return paragraph(missingPicture)
    const { width, height } = prepared
    const scale = Math.min(textWidth / width, tallestPicture / height)
    return new Paragraph({
      alignment: AlignmentType.CENTER,
      children: [
        new docx.ImageRun({
          type: 'jpg',
          data: prepared.bytes,
          transformation: { width: width * scale, height: height * scale },
        }),
      ],
    })
  }
}

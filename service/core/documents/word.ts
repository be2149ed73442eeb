/*
 * Describes a report to the docx library and returns the packed file. Each chapter becomes a
 * section with its own header, footer and page count, and write turns each of its parts into one
 * paragraph or table. Word itself breaks the lines and pages, so the code gives rules, such as
 * keeping a heading with the next paragraph, where the PDF writer computes positions. Parts are
 * prepared at the same time, since pictures take a while, but Promise.all returns them in their
 * order.
 */
import type { FileChild } from 'docx'
import { missingPicture, preparePicture } from './picture'
import { cellText, chaptersOf, columnWidths, type Cell, type Chapter, type Report } from './report'

/** In twentieths of a point: 2 cm. */
const margin = 1134
/** Pixels between the margins of an A4 page. */
const textWidth = 640
/** Leaves room for the title or the heading above it. */
const tallestPicture = 860

/**
 * From the names that a report uses to the keys of AlignmentType.
 */
const edges = { center: 'CENTER', end: 'RIGHT' } as const
const pale = '6B7280'
/** An A4 page in pixels. */
const page = { width: 794, height: 1123 }

/** A report as a Word document (docx). */
export async function wordDocument(report: Report): Promise<Buffer> {
  const { title, note, isUntitled } = report
  const docx = await import('docx')
  const {
    AlignmentType,
    BorderStyle,
    Document,
    Footer,
    Header,
    HeadingLevel,
    LineRuleType,
    Packer,
    PageNumber,
    Paragraph,
    TextRun,
  } = docx

  const footer = new Paragraph({
    alignment: AlignmentType.CENTER,
    children: [new TextRun({ children: [PageNumber.CURRENT], size: 18 })],
  })
  // Undefined both when the report has no background and when it can't be decoded; the headers
  // then go without one.
  const background = report.background && (await preparePicture(report.background))
  // Word picks the font by character: Latin letters and digits get Times New Roman, Chinese ones
  // 宋体. Titles and headings replace only the Chinese font.
  const font = { ascii: 'Times New Roman', hAnsi: 'Times New Roman', eastAsia: '宋体' }
  const black = { font: { ...font, eastAsia: '黑体' }, color: '1F2937', bold: true }
  // Font sizes count half points, so 21 is 10.5 points. Spacing before and after counts twentieths
  // of a point, so 60 is 3 points. An automatic line of 288 is 288 / 240 = 1.2 times the normal
  // height.
  const document = new Document({
    title,
    styles: {
      default: {
        document: {
          run: { font, size: 21 },
          paragraph: { spacing: { line: 288, lineRule: LineRuleType.AUTO, after: 60 } },
        },
        title: { run: { ...black, size: 34 }, paragraph: { spacing: { after: 120 } } },
        heading1: {
          run: { ...black, size: 26 },
          paragraph: { spacing: { before: 160, after: 80 } },
        },
      },
    },
    sections: await Promise.all(
      chaptersOf(report).map(async ({ name, parts }) => ({
        properties: {
          page: {
            margin: { top: margin, right: margin, bottom: margin, left: margin },
            pageNumbers: { start: 1 },
          },
        },
        headers: {
          default: new Header({
            children: [...(name ? [chapterLine(name)] : []), ...behindText()],
          }),
        },
        footers: { default: new Footer({ children: [footer] }) },
        children: [...titleLines(), ...(await Promise.all(parts.map(write)))],
      })),
    ),
  })
  return Packer.toBuffer(document)

  function titleLines() {
    const alignment = AlignmentType.CENTER
    const small = { size: 18, color: pale }
    return [
      ...(isUntitled
        ? []
        : [new Paragraph({ text: title, heading: HeadingLevel.TITLE, alignment })]),
      ...(note
        ? [new Paragraph({ alignment, children: [new TextRun({ text: note, ...small })] })]
        : []),
    ]
  }

  function chapterLine(name: string) {
    const line = { style: BorderStyle.SINGLE, size: 4, space: 4, color: '9CA3AF' }
    const run = new TextRun({ text: name, bold: true, size: 20, color: pale })
    return new Paragraph({ border: { bottom: line }, children: [run] })
  }

  /** What a header has behind the text lies there on every page. */
  function behindText() {
    if (!background) return []
    const { HorizontalPositionRelativeFrom, VerticalPositionRelativeFrom } = docx
    // Takes the size of the whole page whatever its own proportions, and is placed from the page's
    // corner, not from the margins.
    const picture = new docx.ImageRun({
      type: 'jpg',
      data: background.bytes,
      transformation: page,
      floating: {
        behindDocument: true,
        horizontalPosition: { relative: HorizontalPositionRelativeFrom.PAGE, offset: 0 },
        verticalPosition: { relative: VerticalPositionRelativeFrom.PAGE, offset: 0 },
      },
    })
    return [new Paragraph({ children: [picture] })]
  }

  async function write(part: Chapter['parts'][number]): Promise<FileChild> {
    // Text has to be sorted out first, because `in` throws on a string.
    if (typeof part === 'string') return paragraph(part)
    if ('line' in part) {
      return new Paragraph({ text: part.line, alignment: AlignmentType[edges[part.at]] })
    }
    // The wide space parts the bold label from the text.
    if ('label' in part) return paragraph(`　${part.text}`, part.label)
    if ('heading' in part) {
      return new Paragraph({ text: part.heading, heading: HeadingLevel.HEADING_1, keepNext: true })
    }
    if ('table' in part) return table(part.table)
    if ('picture' in part) return picture(part)
    // The page break itself takes no space on the new page.
    const spacing = { line: 1, lineRule: LineRuleType.EXACT, after: 0 }
    return new Paragraph({ pageBreakBefore: true, spacing })
  }

  function paragraph(text: string, label = '') {
    // Each line but the first begins with a break, so a text of two lines stays one paragraph and
    // gets the spacing after it only once.
    const lines = text
      .split('\n')
      .map((line, index) => new TextRun({ text: line, break: Number(index > 0) }))
    if (!label) return new Paragraph({ children: lines })
    const children = [new TextRun({ text: label, bold: true }), ...lines]
    return new Paragraph({ spacing: { before: 60 }, children })
  }

  function table(rows: Cell[][]) {
    const { ShadingType, Table, TableCell, TableRow, WidthType } = docx
    // Letters serve as proportions here too: columns of 8 and 6 letters take 57.1 and 42.9
    // percent.
    const widths = columnWidths(rows)
    const total = widths.reduce((sum, width) => sum + width, 0)
    const cell = (value: Cell, column: number, isHead: boolean) =>
      new TableCell({
        width: { size: (widths[column] / total) * 100, type: WidthType.PERCENTAGE },
        margins: { top: 40, bottom: 40, left: 100, right: 100 },
        shading: isHead ? { type: ShadingType.CLEAR, fill: 'EEF2F1' } : undefined,
        children: [
          new Paragraph({
            spacing: { after: 0 },
            children: [new TextRun({ text: cellText(value), bold: isHead, size: 20 })],
          }),
        ],
      })
    const border = { style: BorderStyle.SINGLE, size: 4, color: '9CA3AF' }
    const borders = { top: border, bottom: border, left: border, right: border }
    // The head is repeated on each page that the table reaches, and no row is split between two
    // pages. Cells go by the columns, so a shorter row is filled up with empty ones.
    return new Table({
      borders: { ...borders, insideHorizontal: border, insideVertical: border },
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

  async function picture({ picture, height: share = 1 }: { picture: Buffer; height?: number }) {
    const prepared = await preparePicture(picture)
    if (!prepared) return paragraph(missingPicture)
    const { width, height } = prepared
    // The tighter limit decides, and small pictures are enlarged too. A picture of 1600 by 1200
    // becomes 640 by 480; with a share of 0.5 its height is limited to 430, which makes it 573
    // wide.
    const scale = Math.min(textWidth / width, (tallestPicture * share) / height)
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

/*
 * Builds the lists of printable paper, Chinese and English, from short sheet names. Each name
 * yields a label, an icon address and a PDF address, and is checked at compile time against the
 * known content files, so a misspelt sheet or icon does not compile.
 */
import { contentUrl, type ContentFile } from '@/config/contentFiles'
import { englishPaperBaseUrl, squarePaperUrl } from '@/config/settings'

/**
 * `label` is not unique: both sheets of 506字 become `A4-1栏-506字`, and differ in icon and file.
 */
export interface PaperTemplate {
  label: string
  icon: string
  fileUrl: string
}

/** What stands between two fixed parts of the names of the content host's files. */
type Between<
  Before extends string,
  After extends string,
  File = ContentFile,
> = File extends `${Before}${infer Name}${After}` ? Name : never

/**
 * For `xcx/homework/svg/gridPaper/z_A4_1_304.svg` this gives `z_A4_1_304`.
 */
type Icon = Between<'xcx/homework/svg/gridPaper/', '.svg'>
/**
 * Left without a `string` annotation: `typeof` must yield the literal text for `Between` to match
 * on it.
 */
const chineseFile = 'resource/grid_paper/Gradwyn作文打印纸_'
const englishFile = 'resource/grid_paper/Gradwyn英语打印纸_'

/** `A4_1栏_300字（带旁批栏）` is labelled `A4-1栏-300字`. */
const template = (sheet: string, icon: Icon, fileUrl: string): PaperTemplate => ({
  label: sheet.replace(/（.*/, '').replaceAll('_', '-'),
  icon: contentUrl(`xcx/homework/svg/gridPaper/${icon}.svg`),
  fileUrl,
})

const chinese = (sheet: Between<typeof chineseFile, '.pdf'>, icon: Icon) =>
  template(sheet, icon, contentUrl(`${chineseFile}${sheet}.pdf`))

/**
 * The name is checked like a Chinese one, but the PDF's address starts with its own base URL
 * instead of going through `contentUrl`.
 */
const english = (sheet: Between<typeof englishFile, '.pdf'>, icon: Icon) =>
  template(sheet, icon, `${englishPaperBaseUrl}${englishFile}${sheet}.pdf`)

/**
 * Kept apart because its PDF can be replaced by `squarePaperUrl`; when that setting is empty, the
 * usual file stays.
 */
const squares = chinese('A4_1栏_320字', 'z_A4_1_320')

/** Paper to print, on which the service finds the pupils best. */
export const paperTemplates: Array<{ title: string; list: PaperTemplate[] }> = [
  {
    title: '中文格子纸模版',
    list: [
      chinese('A4_1栏_300字（带旁批栏）', 'z_A4_1_300_side'),
      chinese('A4_1栏_304字', 'z_A4_1_304'),
      { ...squares, fileUrl: squarePaperUrl || squares.fileUrl },
      chinese('A4_1栏_414字（带旁批栏）', 'z_A4_1_414_side'),
      chinese('A4_1栏_440字', 'z_A4_1_440'),
      chinese('A4_1栏_506字', 'z_A4_1_506'),
      chinese('A4_1栏_506字（带旁批栏）', 'z_A4_1_506_side'),
      chinese('A4_1栏_576字', 'z_A4_1_576'),
      chinese('A3_2栏_779字', 'z_A3_2_779'),
      chinese('A3_2栏_800字', 'z_A3_2_800'),
      chinese('A3_2栏_990字', 'z_A3_2_990'),
      chinese('A3_3栏_1020字', 'z_A3_3_1020_new'),
      chinese('A3_3栏_1200字', 'z_A3_3_1200'),
    ],
  },
  {
    title: '英文格子纸模版',
    list: [
      english('A4_1栏_1010词', 'e_A4_1_1010'),
      english('A4_1栏_1020词（四线）', 'e_A4_1_1020'),
      english('A4_1栏_1030词（三线）', 'e_A4_1_1030'),
    ],
  },
]

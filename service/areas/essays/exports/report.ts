/*
 * Turns graded essays into reports that the Word and PDF writers can lay out. For each essay it
 * puts a summary table first and then one section for each enabled export item, whose field
 * selects a function in partWriters. These functions return plain lists of parts, and an empty
 * list means that the section is left out with its heading. A single polished version can also be
 * made into a report of its own. The essays must have a result, since it is read here without a
 * check.
 */
import type { CommentItem, CommentV2, CorrectResult, PracticeItem } from '@/api/essays/essayResult'
import type { EssayRecord } from '@/api/essays/essays'
import type { EssayExportConfig } from '@/api/preferences/exportConfigs'
import { polishKinds, type PolishKind } from '@service/areas/essays/polishKinds'
import { partsOf } from '@service/areas/essays/preferences'
import type { Cell, Report, ReportPart } from '@service/core/documents'
import type { State } from '@service/core/state'
import { readStored } from '@service/core/storage'
import { reportPerPupil } from '@service/school/works/workExports'
import { includedFields } from './preferences'
import { indent, translationForPaper, versionForPaper } from './reportText'

/** The report of each essay, with the parts that the teacher wants and in her order. */
export async function essayReport(
  state: State,
  essays: EssayRecord[],
  config: EssayExportConfig,
  title = '作文批改报告',
): Promise<Report> {
  // The callback builds the parts of one essay at a time; the title setting concerns the whole
  // report and is therefore added afterwards.
  const report = await reportPerPupil(title, essays, (essay) => partsOfReport(state, essay, config))
  return { ...report, isUntitled: !config.reportTitle }
}

/**
 * The sections are started together, so pictures of one don't wait for those of another, and
 * Promise.all still returns them in the order of the list.
 */
async function partsOfReport(state: State, essay: EssayRecord, config: EssayExportConfig) {
  // A field without a writer gives undefined, which section replaces by an empty list, so an
  // unknown item in the settings prints nothing instead of failing.
  const parts = config.exportItemList.map(async ({ field, name, enable }) =>
    enable ? section(name, await partWriters[field]?.(essay.correctResult!, config, state)) : [],
  )
  return [summary(essay, config), ...(await Promise.all(parts)).flat()]
}

/**
 * Writers may answer at once or later, because the caller awaits both; only those that read stored
 * pictures need the state.
 */
type PartWriter = (
  result: CorrectResult,
  config: EssayExportConfig,
  state: State,
) => ReportPart[] | Promise<ReportPart[]>

/** By the fields of the export preferences. */
const partWriters: Record<string, PartWriter | undefined> = {
  overallComment: ({ overallComment }) => linesOf(overallComment).map(indent),

  detectList: ({ detectList }) =>
    table(
      ['检测项', '等级', '评语'],
      (detectList ?? []).map(({ point, level, comment }) => [point, level, comment]),
    ),

  comment: ({ commentV2 }, { detailCommentItemList }) =>
    detailedComment(partsOf(commentV2 ?? {}, includedFields(detailCommentItemList))),

  ...Object.fromEntries(
    polishKinds.map((kind) => [kind.field, (result: CorrectResult) => polished(result, kind)]),
  ),

  // The switches decide which lines an exercise shows, not how many exercises there are, so the
  // numbering stays the same.
  practice: ({ practice }, { practiceItemList }) =>
    (practice ?? []).map((item, index) => exercise(item, index, includedFields(practiceItemList))),

  // Without a picture the address is empty; pictures leaves out what has no stored file, and then
  // the heading goes too.
  writingIdea: async ({ writingIdeaImg }, _config, state) =>
    (await pictures(state, [writingIdeaImg ?? ''])).map((part) => ({ ...part, height: 0.5 })),

  // Style 1 prints each paragraph as text with its note below; other styles print the page
  // pictures of the result.
  answerImg: ({ userImgAnswerList, paragraphCommentList }, { answerImgStyle }, state) =>
    answerImgStyle === 1
      ? (paragraphCommentList ?? []).flatMap(({ paragraph, comment }) => [
          indent(paragraph),
          { label: '旁批', text: comment },
        ])
      : // The notes stand beside their paragraphs there.
        pictures(
          state,
          userImgAnswerList.map(({ imgUrl }) => imgUrl),
        ),
}

function polished(result: CorrectResult, kind: PolishKind): ReportPart[] {
  // Returning nothing here keeps a version that wasn't made from printing an empty line under a
  // heading.
  if (!result[kind.field]) return []
  const { title, parts } = versionForPaper(result, kind)
  return title ? [{ line: title, at: 'center' }, ...parts] : parts
}

/** One polished version by itself, to hand out. */
export function polishReport(
  essay: EssayRecord,
  kind: PolishKind,
  withTranslation = false,
): Promise<Report> {
  const result = essay.correctResult!
  const { title, parts } = versionForPaper(result, kind)
  // The key is built from the field: modelPolish reads modelPolishTranslationList. Without such a
  // list the plain version is printed, even if a translation was asked for.
  const translation = result[`${kind.field}TranslationList`]
  return reportPerPupil(title || result.require.name || kind.name, [essay], async () => [
    { line: kind.name, at: 'center' },
    ...(withTranslation && translation ? translationForPaper(translation) : parts),
  ])
}

/** The page header has the pupil's name in any case. */
function summary(
  { name, createTime, correctResult }: EssayRecord,
  config: EssayExportConfig,
): ReportPart {
  const { require, userScore, score, scoreLevelV2, fullTextWordNum, zwType } = correctResult!
  // Style 0 shows only the level, 1 only the score, and others, such as the default 2, both. The
  // test is for null, so a score of 0 is still printed, as '0 / 30'.
  const hasScore = config.score && config.scoreStyle !== 0 && userScore !== null
  const hasLevel = config.score && config.scoreStyle !== 1
  const columns = [
    ['姓名', config.studentInfoStyle === 1 ? '' : name],
    ['题目', require.name],
    ['得分', hasScore ? `${userScore} / ${score}` : ''],
    ['评级', hasLevel ? scoreLevelV2 : ''],
    ['篇幅', `${fullTextWordNum} ${zwType === 'English' ? '词' : '字'}`],
    ['提交日期', createTime.slice(0, 10)],
  ].filter(([, value]) => value)
  // Heads and values come from the same filtered columns, so a column with an empty value
  // disappears from both rows and the rest stay aligned.
  return { table: [columns.map(([head]) => head), columns.map(([, value]) => value)] }
}

function detailedComment(comment: CommentV2): ReportPart[] {
  const { rewriteTitle, correctError, analysis, highlight, advice, question } = comment
  const errors = (correctError ?? []).map(({ title, content }) => [title, content])
  return [
    ...labelled([{ title: '文章亮点', content: highlight ?? '' }, ...(analysis ?? [])]),
    ...table(['原文问题', '改正建议'], errors),
    ...labelled([
      ...(rewriteTitle ?? []),
      { title: '建议', content: advice ?? '' },
      { title: '提问', content: question ?? '' },
    ]),
  ]
}

/** A content that lists titles, each after a hyphen, becomes one line. */
const labelled = (list: CommentItem[]): ReportPart[] =>
  list.flatMap(({ title, content }) => {
    // For example, '- A\n- B' becomes 'A / B'. The first hyphen is removed separately because no
    // line break precedes it.
    const text = content?.replace(/^-\s*/, '').replace(/\n-\s*/g, ' / ')
    return text ? { label: title ?? '', text } : []
  })

/**
 * Splitting an empty text would give one empty line, which would be enough to keep the heading of
 * an empty section.
 */
const linesOf = (text: string) => (text ? text.split('\n') : [])

/** An empty section has no heading either. */
const section = (heading: string, parts: ReportPart[] = []): ReportPart[] =>
  parts.length ? [{ heading }, ...parts] : []

/**
 * The head alone doesn't count as content: without rows there is no table, and section can drop
 * the heading.
 */
const table = (head: string[], rows: Cell[][]): ReportPart[] =>
  rows.length ? [{ table: [head, ...rows] }] : []

const exercise = (
  { question, tip, answer }: PracticeItem,
  index: number,
  included: Record<string, boolean | undefined>,
) => ({
  label: `练习${index + 1}`,
  text: [
    included.question && question,
    included.tip && `提示：${tip}`,
    included.answer && `示例：${answer}`,
  ]
    .filter(Boolean)
    .join('\n'),
})

/**
 * Files are read together but keep the order of the addresses; one that isn't found is skipped.
 */
async function pictures(state: State, addresses: string[]) {
  const files = await Promise.all(addresses.map((address) => readStored(state, address)))
  return files.flatMap((file) => (file ? [{ picture: file.bytes }] : []))
}

import type { CommentItem, CommentV2, CorrectResult, PracticeItem } from '@/api/essays/essayResult'
import type { EssayRecord } from '@/api/essays/essays'
import { polishKinds, type PolishKind } from '@service/areas/essays/polishKinds'
import type { Cell, Report, ReportPart } from '@service/core/documents'
import type { State } from '@service/core/state'
import { readStored } from '@service/core/storage'
import { reportPerPupil } from '@service/school/works/workExports'
import { indent, translationForPaper, versionForPaper } from './reportText'

/** The full report of each essay. */
export const essayReport = (state: State, essays: EssayRecord[], title = '作文批改报告') =>
  reportPerPupil(title, essays, (essay) => partsOf(state, essay))

async function partsOf(state: State, essay: EssayRecord): Promise<ReportPart[]> {
  const result = essay.correctResult!
  const { commentV2, detectList, practice, writingIdeaImg, userImgAnswerList } = result
  const checks = (detectList ?? []).map(({ point, level, comment }) => [point, level, comment])
  const idea = await pictures(state, [writingIdeaImg ?? ''])
  return [
    summary(essay, result),
    ...section('老师总评', linesOf(result.overallComment).map(indent)),
    ...section('写作检测', table(['检测项', '等级', '评语'], checks)),
    ...section('详细点评', commentV2 ? detailedComment(commentV2) : []),
    ...polishKinds.flatMap((kind) => {
      if (!result[kind.field]) return []
      const { title, parts } = versionForPaper(result, kind)
      return section(kind.name, title ? [{ line: title, at: 'center' }, ...parts] : parts)
    }),
    ...section('巩固练习', (practice ?? []).map(exercise)),
    ...section(
      '写作思路',
      idea.map((part) => ({ ...part, height: 0.5 })),
    ),
    // The notes stand beside their paragraphs there.
    ...section(
      '作文原稿与旁批',
      await pictures(
        state,
        userImgAnswerList.map(({ imgUrl }) => imgUrl),
      ),
    ),
  ]
}

/** One polished version by itself, to hand out. */
export function polishReport(
  essay: EssayRecord,
  kind: PolishKind,
  withTranslation = false,
): Promise<Report> {
  const result = essay.correctResult!
  const { title, parts } = versionForPaper(result, kind)
  const translation = result[`${kind.field}TranslationList`]
  return reportPerPupil(title || result.require.name || kind.name, [essay], async () => [
    { line: kind.name, at: 'center' },
    ...(withTranslation && translation ? translationForPaper(translation) : parts),
  ])
}

function summary({ name, createTime }: EssayRecord, result: CorrectResult): ReportPart {
  const { require, userScore, score, scoreLevelV2, fullTextWordNum, zwType } = result
  const columns = [
    ['姓名', name],
    ['题目', require.name],
    ['得分', userScore === null ? '' : `${userScore} / ${score}`],
    ['评级', scoreLevelV2],
    ['篇幅', `${fullTextWordNum} ${zwType === 'English' ? '词' : '字'}`],
    ['提交日期', createTime.slice(0, 10)],
  ].filter(([, value]) => value)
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
    const text = content?.replace(/^-\s*/, '').replace(/\n-\s*/g, ' / ')
    return text ? { label: title ?? '', text } : []
  })

const linesOf = (text: string) => (text ? text.split('\n') : [])

/** An empty section has no heading either. */
const section = (heading: string, parts: ReportPart[]): ReportPart[] =>
  parts.length ? [{ heading }, ...parts] : []

const table = (head: string[], rows: Cell[][]): ReportPart[] =>
  rows.length ? [{ table: [head, ...rows] }] : []

const exercise = ({ question, tip, answer }: PracticeItem, index: number) => ({
  label: `练习${index + 1}`,
  text: `${question}\n提示：${tip}\n示例：${answer}`,
})

async function pictures(state: State, addresses: string[]) {
  const files = await Promise.all(addresses.map((address) => readStored(state, address)))
  return files.flatMap((file) => (file ? [{ picture: file.bytes }] : []))
}

import type { CommentItem, CorrectResult, PracticeItem } from '@/api/essays/essayResult'
import type { EssayRecord } from '@/api/essays/essays'
import { polishKinds, type PolishKind } from '@service/areas/essays/polishKinds'
import type { Report, ReportPart } from '@service/core/documents'
import type { State } from '@service/core/state'
import { readStored } from '@service/core/storage'
import { indent, translationForPaper, versionForPaper } from './reportText'

/** The full report of one essay. */
export async function essayReport(state: State, essay: EssayRecord): Promise<Report> {
  const result = essay.correctResult!
  const { commentV2, detectList, paragraphCommentList, practice, writingIdeaImg } = result
  const pages = result.userImgAnswerList.map(({ imgUrl }) => imgUrl)
  return {
    title: '作文批改报告',
    parts: [
      summary(essay, result),
      ...section('老师总评', result.overallComment.split('\n').map(indent)),
      ...section(
        '写作检测',
        table(
          ['检测项', '等级', '评语'],
          detectList?.map(({ point, level, comment }) => [point, level, comment]),
        ),
      ),
      ...section(
        '旁批',
        table(
          ['原文段落', '旁批'],
          paragraphCommentList?.map(({ paragraph, comment }) => [paragraph, comment]),
        ),
      ),
      ...section('详细点评', [
        ...items(commentV2?.rewriteTitle),
        ...(commentV2?.correctError ?? []).map(
          ({ title, content }) => `【原文问题】${title}\n【改正建议】${content}`,
        ),
        ...items(commentV2?.analysis),
        ...items([
          { title: '文章亮点', content: commentV2?.highlight ?? '' },
          { title: '建议', content: commentV2?.advice ?? '' },
          { title: '提问', content: commentV2?.question ?? '' },
        ]),
      ]),
      ...polishKinds.flatMap((kind) => {
        const { title, parts } = versionForPaper(result, kind)
        return section(kind.name, title ? [{ line: title, at: 'center' }, ...parts] : parts)
      }),
      ...section('巩固练习', (practice ?? []).map(exercise)),
      ...onNewPage(section('写作思路', await pictures(state, [writingIdeaImg ?? '']))),
      ...onNewPage(section('作文原稿', await pictures(state, pages))),
    ],
  }
}

/** One polished version by itself, to hand out. */
export function polishReport(
  { name, correctResult }: EssayRecord,
  kind: PolishKind,
  withTranslation = false,
): Report {
  const result = correctResult!
  const { title, parts } = versionForPaper(result, kind)
  const translation = result[`${kind.field}TranslationList`]
  return {
    title: title || result.require.name || kind.name,
    parts: [
      { line: [name, kind.name].filter(Boolean).join(' · '), at: 'center' },
      ...(withTranslation && translation ? translationForPaper(translation) : parts),
    ],
  }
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

/** An empty section has no heading either. */
const section = (heading: string, parts: ReportPart[]): ReportPart[] =>
  parts.length ? [{ heading }, ...parts] : []

const onNewPage = (parts: ReportPart[]): ReportPart[] =>
  parts.length ? [{ newPage: true }, ...parts] : []

const table = (head: string[], rows: string[][] = []): ReportPart[] =>
  rows.length ? [{ table: [head, ...rows] }] : []

const items = (list?: CommentItem[] | null) =>
  (list ?? [])
    .filter(({ content }) => content)
    .map(({ title, content }) => `【${title}】\n${content}`)

const exercise = ({ question, tip, answer }: PracticeItem, index: number) =>
  `${index + 1}. ${question}\n提示：${tip}\n示例：${answer}`

async function pictures(state: State, addresses: string[]) {
  const files = await Promise.all(addresses.map((address) => readStored(state, address)))
  return files.flatMap((file) => (file ? [{ picture: file.bytes }] : []))
}

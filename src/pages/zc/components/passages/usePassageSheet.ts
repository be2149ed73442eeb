/*
 * Runs a passage question through `useSheet` and replaces the `save` that it returns with one that
 * first turns away a question without passages or without a single blank.
 */
import type { TextBlankQuestion } from '@/api/words/wordQuestions'
import { useSheet } from '@/pages/zc/components/sheet/useSheet'
import { toast } from '@/platform/dialogs'

export const newPassageQuestion = (): TextBlankQuestion => ({
  type: 'TextBlank',
  content: [],
  config: {
    title: '课文填空',
    titleSize: 24,
    textInfoSize: 21,
    textNameSize: 23,
    textSize: 23,
    textFont: 1,
    type: 1,
    hideType: 0,
    showPy: false,
    showName: true,
    showStudentNo: true,
    showScore: true,
    gridType: 'tian_zi_ge',
    gridColor: 'green',
    wordColor: '#63B169',
  },
  location: { height: 0, width: 0 },
  userInfoLoc: { nameLoc: {}, studentNoLoc: {}, scoreLoc: {} },
  pageNoLoc: {},
})

/** A question of passages with blanks, as a printable sheet. */
export function usePassageSheet(create: () => TextBlankQuestion) {
  const sheet = useSheet('textBlank', {
    create,
    typeOf: ({ type }) => type || 'TextBlank',
    hasContent: ({ content }) => content.length > 0,
    fonts: ['simkai', 'SimSun', 'AliPinyin'],
    awaitsFonts: 'inPrint',
  })

  function save() {
    // Needs a loaded question: `question` is undefined until then, and reading `content` from it
    // would throw.
    const { content } = sheet.question.value!
    if (!content.length) return toast('至少输入一篇课文')
    // One passage with a blank is enough: of two passages, the first may stay unmarked if the
    // second has a mark.
    if (content.every(({ textMark }) => !textMark.length)) return toast('请至少选择一个填空内容')
    return sheet.save()
  }

  return { ...sheet, save }
}

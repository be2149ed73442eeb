import type { CorrectResult, StructuredText } from '@/api/essays/essayResult'

interface Field {
  part: keyof StructuredText
  placeholder?: string
  /** A label that distinguishes the two lines of a blessing. */
  mark?: string
}

interface Section {
  heading: string
  fields: Field[]
  /** Shows the heading even when the section has no fields. */
  always?: boolean
}

const titles: Record<string, string> = {
  Proposal: '编辑倡议书润色',
  Speech: '编辑演讲稿润色',
}
/** Defaults to the letter's title, the most common, until the style is known. */
export const structuredTitle = (style = '') => titles[style] ?? '编辑书信润色'

/** The editable sections of a letter, proposal or speech. Parts that are null are left out. */
export function structuredSections(result: CorrectResult, text: StructuredText): Section[] {
  const isLetter = result.require.style === 'Letter'
  const isSpeech = result.require.style === 'Speech'
  const isEnglish = result.zwType === 'English'
  const one = (heading: string, part: Field['part'], placeholder?: string): Section => ({
    heading,
    fields: [{ part, placeholder }],
  })

  const sections: Array<Section | false> = [
    one('标题', 'title', '请输入标题'),
    one('称呼', 'salutation', '请输入称呼'),
    isLetter && one('问候语', 'greeting', '请输入问候语'),
    one('正文', 'body', '请输入正文'),
    isLetter &&
      !isEnglish && {
        heading: '祝福语',
        always: true,
        fields: [
          { part: 'blessingStart', mark: '上文', placeholder: '请输入上文' },
          { part: 'blessing', mark: '下文', placeholder: '请输入下文' },
        ],
      },
    isSpeech && !isEnglish && { ...one('结束语', 'closing', '请输入结束语'), always: true },
    isLetter && isEnglish && one('落款', 'blessing', '请输入落款'),
    one('署名', 'signature'),
    one('日期', 'date'),
  ]
  return sections
    .filter((section) => section !== false)
    .map((section) => ({
      ...section,
      fields: section.fields.filter(({ part }) => text[part] !== null),
    }))
    .filter(({ always, fields }) => always || fields.length > 0)
}

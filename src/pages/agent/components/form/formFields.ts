import type { AgentFormAnswer, AgentFormField } from '@/api/agents/forms'

export type Widget = 'radio' | 'checkbox' | 'textarea' | 'input' | 'upload'

/** How a field is filled in; nothing for a field that the app can't show. */
export function widgetOf({ type, props }: AgentFormField): Widget | undefined {
  if (type === 'radio' || type === 'checkbox') return type
  if (props?.type === 'textarea') return 'textarea'
  if (type === 'input') return type
  if (type === 'upload' && /^(img|file)$/.test(props?.uploadType ?? '')) return type
}

export const emptyAnswer = ({ type, title, $required }: AgentFormField): AgentFormAnswer => ({
  type,
  title,
  isRequired: $required,
  content: '',
  fileList: [],
})

interface FilledField {
  field: AgentFormField
  answer: AgentFormAnswer
}

/**
 * The first required answer that is missing, files last. Blanks count as an answer; a field that
 * isn't shown can't be filled in.
 */
export function findMissing(fields: FilledField[]): AgentFormAnswer | undefined {
  const required = fields.filter(({ field }) => field.$required && widgetOf(field))
  const [texts, uploads] = [false, true].map((isUpload) =>
    required.map(({ answer }) => answer).filter(({ type }) => (type === 'upload') === isUpload),
  )
  return texts.find(({ content }) => !content) ?? uploads.find(({ fileList }) => !fileList.length)
}

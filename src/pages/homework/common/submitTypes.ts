/** How pupils hand in homework that the teacher reads: the service's code 1 is 图片, and so on. */
export const submitTypes = [
  { value: 'IMAGE', label: '图片', description: '每人最多上传6张' },
  { value: 'AUDIO', label: '录音', description: '单条录音最长60分钟，可录多条' },
  { value: 'VIDEO', label: '视频', description: '建议视频长度在1~5分钟之内' },
  { value: 'ONSITE_CHECK', label: '到校检查' },
  { value: 'NO_ONLINE', label: '无需在线提交' },
  { value: 'ELECTRONIC_FILE', label: '电子文件', description: '支持word/ppt等格式' },
  { value: 'SIGNATURE', label: '签名' },
  { value: 'UNLIMITED', label: '不限方式' },
] as const satisfies Array<{ value: string; label: string; description?: string }>

export type SubmitType = (typeof submitTypes)[number]['value']

const otherNames: Record<string, SubmitType> = { FILE: 'ELECTRONIC_FILE', MIXED: 'UNLIMITED' }

/** By its name, its label or the service's code; undefined when it is none of them. */
export function readSubmitType(given: unknown): SubmitType | undefined {
  const name = String(given ?? '').trim()
  const type = submitTypes.find(({ value, label }, index) =>
    [value, label, String(index + 1)].includes(name),
  )
  return type?.value ?? otherNames[name]
}

export const submitTypeLabel = (type: SubmitType) =>
  submitTypes.find(({ value }) => value === type)!.label

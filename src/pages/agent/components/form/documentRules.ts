import type { PickedDocument } from '@/platform/documents'

const maxBytes = 10 * 1024 * 1024

/** Why a document can't be added. The service takes extensions in small letters only. */
export function refusalOf({ name, size }: PickedDocument, types: string[]): string | undefined {
  const extension = name.includes('.') ? name.slice(name.lastIndexOf('.') + 1) : ''
  if (!types.includes(extension)) return `文件只能上传${types.join('、')}格式`
  if (size > maxBytes) return '文件大小不能超过 10M'
}

export const shortName = (name: string) => (name.length >= 6 ? `${name.slice(0, 6)}...` : name)

import type { HandedInFile } from '@/api/smartGrading/commonWorks'
import type { AttachFile } from '@/api/smartGrading/referenceAnswers'

/** In the order in which the kinds are shown and sent. */
const kinds = [
  { type: 'IMAGE', name: '图片' },
  { type: 'AUDIO', name: '录音' },
  { type: 'VIDEO', name: '视频' },
  { type: 'ELECTRONIC_FILE', name: '文件' },
] as const satisfies Array<{ type: AttachFile['type']; name: string }>

export const isStored = (address?: string) => /^https?:\/\//.test(address ?? '')

export const ofType = (files: AttachFile[], wanted: AttachFile['type']) =>
  files.filter(({ type, url }) => type === wanted && url)

/**
 * What is sent of a homework's attachments: those that are uploaded, sorted by kind, with the fields
 * that the service reads.
 */
export const toAttachFiles = (files: AttachFile[]): AttachFile[] =>
  kinds.flatMap(({ type, name: kind }) =>
    ofType(files, type)
      .filter(({ url }) => isStored(url))
      .map(({ url, name, duration }, index) => {
        if (type === 'IMAGE') return { url, name: fileNameOf(url) || kind + (index + 1), type }
        const known = { url, name: name || kind, type }
        return type === 'AUDIO' ? { ...known, duration: normaliseVoiceDuration(duration) } : known
      }),
  )

export interface ShownFile extends AttachFile {
  /** A picture that must be seen whole. */
  isSignature?: boolean
}

const spellings: Record<string, AttachFile['type'] | 'SIGNATURE'> = {
  IMAGE: 'IMAGE',
  IMG: 'IMAGE',
  图片: 'IMAGE',
  AUDIO: 'AUDIO',
  VOICE: 'AUDIO',
  录音: 'AUDIO',
  VIDEO: 'VIDEO',
  视频: 'VIDEO',
  SIGNATURE: 'SIGNATURE',
  签名: 'SIGNATURE',
}

/**
 * What came with a work or a comment, to be shown: whatever has a file. With `kind`, those without a
 * name are called by their address, else 附件3.
 */
export function toShownFiles(files: unknown, kind = ''): ShownFile[] {
  const listed: Array<HandedInFile | null> = Array.isArray(files) ? files : []
  return listed.flatMap((file, index) => {
    if (!file?.url) return []
    const { url, originalType, rawType } = file
    const spelling = String(originalType || rawType || file.type || '').trim()
    const type = spellings[spelling.toUpperCase()] ?? 'ELECTRONIC_FILE'
    const isSignature = type === 'SIGNATURE'
    const name = file.name || (kind && (fileNameOf(url) || kind + (index + 1)))
    return { ...file, url, name, type: isSignature ? 'IMAGE' : type, isSignature }
  })
}

/** The last segment of an address, decoded; empty when it cannot be decoded. */
export function fileNameOf(address: string): string {
  try {
    return decodeURIComponent(address.split('?')[0].split('/').at(-1)!)
  } catch {
    return ''
  }
}

/** Whole seconds, at least one; 0 when the length is unknown. */
export function normaliseVoiceDuration(value: unknown): number {
  const seconds = Number(value)
  return seconds > 0 && Number.isFinite(seconds) ? Math.max(1, Math.round(seconds)) : 0
}

/** 75.9 seconds are "01:15". */
export function timeText(seconds: number): string {
  const whole = Math.max(0, Math.floor(seconds || 0))
  return [Math.floor(whole / 60), whole % 60].map((part) => String(part).padStart(2, '0')).join(':')
}

export type DocumentKind = 'pdf' | 'doc' | 'ppt' | 'xls' | 'zip' | 'txt'

const documentKinds: Record<string, DocumentKind> = {
  pdf: 'pdf',
  doc: 'doc',
  docx: 'doc',
  ppt: 'ppt',
  pptx: 'ppt',
  xls: 'xls',
  xlsx: 'xls',
  zip: 'zip',
  rar: 'zip',
  '7z': 'zip',
  txt: 'txt',
}

/** The badge of a document, by its name or else its address. */
export function documentBadge({ name, url }: Pick<AttachFile, 'name' | 'url'>) {
  const extension = /\.([^.]*)$/.exec((name || url).split('?')[0])?.[1].toLowerCase() ?? ''
  const kind = documentKinds[extension]
  return { kind: kind ?? 'txt', label: kind?.toUpperCase() ?? 'FILE' }
}

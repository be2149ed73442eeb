import { toast } from '@/platform/dialogs'
import { fileTypes, openDocument, shareFile, shareLink } from '@/platform/documents'
import { readFile, removeFile, writeFile } from '@/platform/files'
import { download } from '@/platform/http'
import { deviceInfo } from '@/platform/runtime'
import { isFile } from './downloadUtils'
import { onThisPage } from './onThisPage'

/** The fields of an export job that sharing needs. */
export interface ShareJob {
  /** The display name, with or without an extension. */
  name?: string | null
  zipUrl: string
}

export interface DownloadProgress {
  /** Whole percentage. */
  progress: number
  totalBytesWritten: number
  totalBytesExpectedToWrite: number
}

interface Listeners {
  onStart?: () => void
  onProgress?: (progress: DownloadProgress) => void
  /** The download has ended, with or without a file. */
  onComplete?: () => void
}

const shareableExtensions = Object.keys(fileTypes)

/** The extension of a URL or name if that file type can be shared; otherwise empty. */
function shareableExtension(address: string): string {
  const name = address.split(/[?#]/)[0].split('/').pop()!
  const dot = name.lastIndexOf('.')
  const extension = dot > 0 ? name.slice(dot + 1).toLowerCase() : ''
  return shareableExtensions.includes(extension) ? extension : ''
}

const jobExtension = ({ zipUrl, name }: ShareJob) =>
  shareableExtension(zipUrl) || shareableExtension(name ?? '')

/** The name of the shared file: without illegal characters, and with its extension. */
export function shareFileName(job: ShareJob): string {
  const name = (job.name || 'download').trim().replace(/[\\/:*?"<>|]/g, '_') || 'download'
  const extension = jobExtension(job)
  return extension && shareableExtension(name) !== extension ? `${name}.${extension}` : name
}

/**
 * Downloads an export and opens the system share sheet, unless the teacher has left. Failures are
 * shown in a toast.
 */
export async function downloadAndShare(job: ShareJob, listeners: Listeners = {}): Promise<void> {
  const { onStart, onProgress, onComplete } = listeners
  const report = (fraction: number, totalBytesWritten: number, totalBytesExpectedToWrite: number) =>
    onProgress?.({
      progress: Math.floor(fraction * 100),
      totalBytesWritten,
      totalBytesExpectedToWrite,
    })

  onStart?.()
  const path = await onThisPage(async (isHere) => {
    const tell = (failure: string) => void (isHere() && toast(failure))
    try {
      const reply = await download({ url: job.zipUrl, onProgress: report })
      if (!(await isFile(reply))) return tell('下载失败，请重试')
      return isHere() ? await writeFile('tmp', shareFileName(job), reply.body) : undefined
    } catch {
      return tell('下载失败，请检查网络')
    }
  })
  report(0, 0, 0)
  onComplete?.()
  if (path) await shareDownloadedFile(path, job)
}

function shareDownloadedFile(path: string, job: ShareJob): Promise<void> {
  return deviceInfo().platform === 'ios' ? shareFileIos(path, job) : shareFileAndroid(path, job)
}

/** A web page is shared as a link; any other file opens in the viewer, which has a share menu. */
async function shareFileIos(path: string, job: ShareJob) {
  if (jobExtension(job) !== 'html') return openToShare(await saveToDocuments(path, job), job)
  const { name, zipUrl } = job
  await shareLink({ title: name ?? '', url: zipUrl }).catch(() => openToShare(path, job))
}

async function openToShare(path: string, job: ShareJob) {
  try {
    await openDocument(path, { title: shareFileName(job) })
    toast('请点击右上角分享')
  } catch {
    toast('文件打开失败')
  }
}

/** Also for a file that belongs to no export. */
async function shareFileAndroid(path: string, job?: ShareJob): Promise<void> {
  const savedPath = job ? await saveToDocuments(path, job) : path
  try {
    await shareFile(savedPath)
  } catch {
    await openDocument(savedPath).catch(() => toast('请打开文件后手动分享'))
  }
}

/** Saves the file to the app's documents, replacing one of the same name. */
async function saveToDocuments(path: string, job: ShareJob) {
  try {
    const saved = await writeFile('documents', shareFileName(job), await readFile(path))
    await removeFile(path)
    return saved
  } catch {
    return path
  }
}

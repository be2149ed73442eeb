import { failureCode, failureMessage } from '@/api/failure'
import { showLoading, toast } from '@/platform/dialogs'
import { openDocument } from '@/platform/documents'
import { createFile, FileError, removeFile, writeFile } from '@/platform/files'
import { download, type HttpReply } from '@/platform/http'
import { useUserStore } from '@/stores/modules/user'
import { realtimeLog } from '@/utils/app/realtimeLog'
import { onThisPage } from './onThisPage'

/*
 * Exports that the service returns immediately. Each is saved to the app's documents and opened; a
 * toast reports any step that fails.
 */

const notWritten = '文件写入失败'
const notOpened = '打开文件失败'

/**
 * Downloads an export by its URL and opens it. `failed` is told when the download fails. Resolves to
 * whether the file is open.
 */
export function downloadAndOpen(
  url: string,
  fileName: string,
  notice = '',
  failed = '导出失败',
): Promise<boolean> {
  showLoading(notice)
  return openExport(async () => {
    try {
      // An empty address would be that of the app itself.
      if (!url) throw new Error('There is no file')
      const reply = await download({ url })
      if (!(await isFile(reply))) return { failed }
      // If a document of that name exists, it stays, and a temporary file is opened instead.
      const path = await createFile('documents', fileName, reply.body).catch(() =>
        keepTemporary(fileName, reply.body),
      )
      return { path, title: fileName, failed: notOpened }
    } catch (error) {
      const isFull = error instanceof FileError && error.reason === 'full'
      return { failed: isFull ? '存储空间不足，请清理空间后再导出' : failed }
    }
  })
}

let temporary = ''
/** Only the latest, as each one takes memory until the app closes. */
async function keepTemporary(fileName: string, bytes: Blob) {
  await removeFile(temporary)
  return (temporary = await writeFile('tmp', fileName, bytes))
}

/** Downloads an export with a POST request and opens it. `url` is absolute. */
export async function downloadWordByPost(
  url: string,
  body: object,
  fileName: string,
): Promise<void> {
  const headers = { token: useUserStore().token, 'x-client-source': 'app' }
  await openExport(async () => {
    let failed = '导出失败'
    try {
      const reply = await download({ method: 'POST', url, headers, json: body })
      if (!(await isFile(reply))) {
        realtimeLog.error(`downloadWordByPost statusCode: ${reply.status}`)
        return { failed }
      }
      failed = notWritten
      const path = await writeFile('documents', fileName, reply.body)
      return { path, title: fileName, failed: notOpened }
    } catch (error) {
      logError(error)
      return { failed }
    }
  })
}

interface ReturnedFile {
  /** Empty where the page shows the progress itself. */
  notice?: string
  /** Shown when the service gives no reason. */
  failed?: string
  /** Shown when the file cannot be saved. */
  ifNotWritten?: string
  ifNotOpened?: string
}

/** Base64 text. The service may name the file itself. */
type Returned = string | null | { base64?: string | null; fileName?: string | null }

/**
 * Requests an export that comes inside a JSON reply, as Base64 text, and opens it. Resolves to
 * whether the file is open.
 */
export function openReturnedFile(
  request: () => Promise<Returned>,
  fileName: string,
  {
    notice = '正在生成中……',
    failed = '导出失败，请稍后重试',
    ifNotWritten = failed,
    ifNotOpened = '打开文件失败，请重试',
  }: ReturnedFile = {},
): Promise<boolean> {
  if (notice) showLoading(notice)
  return openExport(async () => {
    let reason = failed
    try {
      const reply = await request()
      const file = typeof reply === 'string' ? { base64: reply } : reply
      if (!file?.base64) throw new Error('The reply has no file')
      reason = ifNotWritten
      const path = await writeBase64File(file.fileName || fileName, file.base64)
      return { path, failed: ifNotOpened }
    } catch (error) {
      return { failed: failureMessage(error, reason) }
    }
  })
}

/** Opens an export that came inside a JSON reply. */
export async function openBase64File(data: string, fileName: string): Promise<void> {
  const failed = notWritten
  await openReturnedFile(async () => data, fileName, { notice: '', failed, ifNotOpened: notOpened })
}

/** `data` is Base64 text or a data URL. Returns the path of the document. */
async function writeBase64File(fileName: string, data: string): Promise<string> {
  const text = atob(data.slice(data.indexOf(',') + 1))
  // `Uint8Array.from` takes seconds for a file of 25 MB, a loop a tenth of them.
  const bytes = new Uint8Array(text.length)
  for (let index = 0; index < bytes.length; index += 1) bytes[index] = text.charCodeAt(index)
  return writeFile('documents', fileName, new Blob([bytes]))
}

/** False when the reply is an error envelope or empty instead of a file. */
export async function isFile({ status, body }: HttpReply<Blob>): Promise<boolean> {
  if (status !== 200 || !body.size) return false
  const longestEnvelope = 100_000
  if (body.size > longestEnvelope) return true
  try {
    return failureCode(JSON.parse(await body.text())) === undefined
  } catch {
    return true
  }
}

/** The document to open. `failed` says why there is none, or that it can't be opened. */
interface Exported {
  path?: string
  title?: string
  failed: string
}

/** Shows what an export gives, unless the teacher has left. Resolves to whether a file is open. */
const openExport = (get: () => Promise<Exported>) =>
  onThisPage(async (isHere) => {
    const { path, title, failed } = await get()
    if (!isHere()) return false
    try {
      if (path) await openDocument(path, { title })
      else toast(failed)
      return Boolean(path)
    } catch (error) {
      logError(error)
      toast(failed)
      return false
    }
  })

const logError = (error: unknown) => void realtimeLog.error(JSON.stringify(String(error)))

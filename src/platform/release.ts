import { askModal } from './dialogs'
import { request } from './http'
import { goToFirstEntry } from './pages/browserHistory'
import { leaveDocument } from './pages/stack'
import { hasUnsavedWork, workFinished } from './unfinishedWork'

/*
 * A browser runs the release that it found at launch. Its host has only the newest one, so a file
 * that was not loaded before a release is gone afterwards.
 */

/** Its hash changes with every file of the app. */
const entryScript = (page: Document) =>
  page.querySelector('script[type=module][src]')?.getAttribute('src')

/**
 * Looks for a newer release on the app's host, past the cache; the next start then runs it.
 * 'rejected': the reply was not the app, for example a hotel network's login page.
 */
export async function findNewerRelease(): Promise<
  'newer' | 'none' | 'offline' | 'unavailable' | 'rejected'
> {
  const reply = await request<string>({
    method: 'GET',
    url: new URL(import.meta.env.BASE_URL, location.origin).href,
    headers: { 'cache-control': 'no-cache' },
    replyType: 'text',
    timeout: 10_000,
  }).catch(() => undefined)
  if (!reply) return 'offline'
  if (reply.status !== 200) return 'unavailable'
  const page = new DOMParser().parseFromString(reply.body, 'text/html')
  const entry = page.getElementById('app') && entryScript(page)
  if (!entry) return 'rejected'
  return entry === entryScript(document) ? 'none' : 'newer'
}

/** Starts the app again at its first page. */
export const restartApp = () =>
  leaveDocument(async () => {
    await goToFirstEntry()
    location.replace(import.meta.env.BASE_URL)
  })

/** Whether the app may start again: what is typed comes first. */
export async function mayRestart(): Promise<boolean> {
  if (!hasUnsavedWork()) return true
  const answer = await askModal({
    title: '应用已更新',
    content: '有内容还没有保存，请先保存，再更新应用',
    confirmText: '仍要更新',
    cancelText: '先去保存',
    danger: true,
  })
  return answer === 'confirmed'
}

/** The host has answered, but without the file. */
export class MissingFileError extends Error {
  override name = 'MissingFileError'
}

/**
 * Reloads the open pages, and the one that is being opened, when a file is missing because of a
 * newer release. Otherwise the app stays, and this resolves.
 */
export async function reloadIfReplaced(error: unknown): Promise<void> {
  if (!(error instanceof MissingFileError)) return
  if ((await findNewerRelease()) !== 'newer') return
  // For a while after a release, some hosts answer with either one: don't reload again and again.
  const lastReload = Number(sessionStorage.getItem('reloadedAt'))
  if (Date.now() - lastReload < 60_000) return
  if (!hasUnsavedWork()) return reload()
  // Not awaited: beneath the question, the tapped page would open without its files.
  void mayRestart().then((may) => (may ? reload() : undefined))
  // The question tells her why nothing opens.
  throw Object.assign(error, { msg: '' })
}

async function reload() {
  await workFinished(60_000)
  await leaveDocument(() => {
    sessionStorage.setItem('reloadedAt', String(Date.now()))
    location.reload()
  })
}

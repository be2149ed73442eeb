import { onMounted, onScopeDispose } from 'vue'
import { companionMiniProgramId } from '@/config/settings'
import { toast } from '@/platform/dialogs'
import { onPageShow } from '@/platform/pages'
import { clearLaunchArguments, launchArguments } from '@/platform/runtime'
import { userKey } from '@/platform/storage'
import { launchMiniProgram } from '@/utils/sharing/launchMiniProgram'
import { fileNameFromUrl, repairFileName } from './fileNames'

type FileEntry = string | { url?: string; name?: string }
type Names = string | string[]

/** What the companion mini program leaves in the app's launch arguments, as JSON. */
export interface MiniProgramFileResult {
  /** Identifies the request that this result answers. */
  uniCode?: number | string
  /** 'success' when files were chosen. */
  status?: string
  /** The URLs of the files, which the mini program has already uploaded. */
  data?: FileEntry | FileEntry[]
  name?: Names
  fileName?: Names
  originalName?: Names
  /** Why there are no files. */
  msg?: string
}

export interface MiniProgramFile {
  url: string
  name: string
}

interface Options<Pick> {
  /** A pending request is stored under this prefix followed by its code. */
  keyPrefix: string
  /** Whether a request made before this page was recreated belongs to it. */
  isOwn: (pick: Pick) => boolean
  take: (files: MiniProgramFile[], pick?: Pick) => void
}

/**
 * Picks files from the teacher's WeChat chats. They are chosen in the companion mini program, which
 * returns them in the app's launch arguments.
 */
export function useMiniProgramFiles<Pick extends object>(options: Options<Pick>) {
  const { keyPrefix, isOwn, take } = options
  const pickKey = (code: number) => userKey<Pick & { time: number }>(keyPrefix + code)
  let pendingCode: number | undefined

  /** `pick` is stored until the result arrives, so that it survives the page being recreated. */
  async function pickFileViaMiniProgram(ext: string[], maxCount: number, pick: Pick) {
    const time = Date.now()
    let code = time
    while (pickKey(code).get()) code += 1
    pendingCode = code
    pickKey(code).set({ ...pick, time })
    const query = `uniCode=${code}&ext=${ext.join()}&maxCount=${maxCount}`
    await launchMiniProgram(companionMiniProgramId, `package/upload/fileChoose/index?${query}`)
  }

  function readPickResult() {
    const result = parseResult(launchArguments())
    const code = Number(result?.uniCode)
    if (!result || !code) return
    const key = pickKey(code)
    const pick = key.get()
    if (code !== pendingCode && !(pick && isOwn(pick))) return

    key.remove()
    pendingCode = undefined
    clearLaunchArguments()
    if (result.status === 'success' && result.data) take(filesOf(result), pick)
    else if (result.msg) toast(result.msg)
  }

  // The launch arguments are set shortly after the app returns to the foreground.
  let timer: ReturnType<typeof setTimeout> | undefined
  function readSoon() {
    clearTimeout(timer)
    timer = setTimeout(readPickResult, 10)
  }
  onMounted(readSoon)
  onPageShow(readSoon)
  onScopeDispose(() => clearTimeout(timer))

  return { pickFileViaMiniProgram }
}

function parseResult(text: string): MiniProgramFileResult | undefined {
  try {
    return JSON.parse(text) ?? undefined
  } catch {
    return undefined
  }
}

/** File names come either with their URLs or in a separate list. */
export function filesOf({ data, name, fileName, originalName }: MiniProgramFileResult) {
  const names = [name, fileName, originalName]
  const listed = names.find(Array.isArray) ?? []
  const single = names.find((text) => text && !Array.isArray(text)) as string | undefined

  const files: MiniProgramFile[] = [data ?? []].flat().map((entry, index) => {
    const { url = '', name: own } = typeof entry === 'string' ? { url: entry, name: '' } : entry
    const given = own || listed[index] || (typeof entry === 'string' && single)
    return { url, name: repairFileName(given || fileNameFromUrl(url)) }
  })
  return files.filter(({ url }) => url)
}

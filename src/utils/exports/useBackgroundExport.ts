import { failureMessage, isNothingFound, isReplyLost } from '@/api/failure'
import { askModal, showLoading, toast } from '@/platform/dialogs'
import { openPage } from '@/platform/pages'
import { useBusy } from '@/utils/page/useBusy'
import { onThisPage } from './onThisPage'

interface ExportOptions {
  /** Shown while the service is asked. */
  notice?: string
  /** A refusal shows the service's own message. */
  tellsReason?: boolean
  /** One file, not a batch. */
  isSingle?: boolean
  failed?: string
  /** What else the teacher should know of the file; asked once the service has accepted it. */
  hint?(): string
}

/** Exports that the service makes in the background and lists in the export centre. */
export function useBackgroundExport() {
  const { busy, run } = useBusy()

  /**
   * Resolves to whether the service accepted the export. The teacher is told so unless she has left
   * the page, and of a failure in any case.
   */
  async function startExport(
    request: () => Promise<unknown>,
    {
      notice = '正在提交中...',
      tellsReason = false,
      isSingle = false,
      failed = '导出失败，请稍后重试',
      hint,
    }: ExportOptions = {},
  ): Promise<boolean> {
    let isStarted = false
    await run(() =>
      onThisPage(async (isHere) => {
        showLoading(notice)
        try {
          await request()
          isStarted = true
          if (isHere()) void showExportStarted(isSingle, hint?.())
        } catch (error) {
          const isEmpty = isNothingFound(error)
          const fallback = isEmpty ? '没有可导出的批改记录' : failed
          const isTold = tellsReason && (isSingle || !isEmpty)
          toast(isTold || isReplyLost(error) ? failureMessage(error, fallback) : fallback)
        }
      }),
    )
    return isStarted
  }

  return { busy, startExport }
}

async function showExportStarted(isSingle: boolean, hint = '') {
  const batch = isSingle ? '' : '批量'
  const answer = await askModal({
    title: `后台${batch}导出中`,
    content: `${batch}导出任务正在执行中，导出完成后会给您发送通知，请您耐心等待（在我的页面可查看导出进度）${hint && `\n${hint}`}`,
    showCancel: false,
  })
  if (answer === 'confirmed') await openPage('/pages/my/export/index')
}

import { isNothingFound } from '@/api/failure'
import { askModal, toast, withLoading } from '@/platform/dialogs'
import { openPage } from '@/platform/pages'
import { useBusy } from '@/utils/page/useBusy'

/** Exports that the service makes in the background and lists in the export centre. */
export function useBackgroundExport() {
  const { busy, run } = useBusy()

  /**
   * Resolves to whether the service accepted the export; both outcomes are shown to the teacher.
   */
  async function startExport(request: () => Promise<unknown>): Promise<boolean> {
    let isStarted = false
    await run(async () => {
      try {
        await withLoading('正在提交中...', request)
        isStarted = true
      } catch (error) {
        const isEmpty = isNothingFound(error)
        toast(isEmpty ? '没有可导出的批改记录' : '导出失败，请稍后重试')
      }
    })
    if (isStarted) void showExportStarted()
    return isStarted
  }

  return { busy, startExport }
}

async function showExportStarted() {
  const answer = await askModal({
    title: '后台批量导出中',
    content:
      '批量导出任务正在执行中，导出完成后会给您发送通知，请您耐心等待（在我的页面可查看导出进度）',
    showCancel: false,
  })
  if (answer === 'confirmed') await openPage('/pages/my/export/index')
}

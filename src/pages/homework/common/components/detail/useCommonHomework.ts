import { onScopeDispose, ref } from 'vue'
import { getSmartHomework } from '@/api/smartGrading/smartHomework'
import { countsMessage } from '@/components/classOverview/opener'
import { commonPreviewKey, formIn } from '@/components/homework/pupilPreview/previewedForms'
import { toast } from '@/platform/dialogs'
import { decodeQueryValue, onPageShow, usePage } from '@/platform/pages'
import {
  noHomework,
  previewedHomework,
  toCommonHomework,
  type CommonHomework,
} from './commonHomework'
import { useSubmissions } from './useSubmissions'

/** A homework with its pupils; or a preview of one that isn't published yet, and has none. */
export function useCommonHomework() {
  const { query, opener } = usePage<'pages/homework/common/detail'>()
  const isPreview = query.previewMode === 'teacher'
  const homeworkId = isPreview ? '' : decodeQueryValue(query.homeworkId)
  const homework = ref<CommonHomework>()

  async function loadHomework(): Promise<CommonHomework> {
    if (isPreview) return homework.value ?? readPreview()
    // Set here, because the opener is told its new name even if the page has been left by now.
    return (homework.value = toCommonHomework(await getSmartHomework(homeworkId)))
  }

  const list = useSubmissions(homeworkId, (counts) => {
    const { publishTime, totalNum, deadline, isScheduled } = homework.value ?? noHomework
    const message = countsMessage({ ...homework.value, homeworkId }, counts)
    opener.emit('updateHomeworkItem', {
      ...message,
      publishTime,
      ...(homework.value && {
        deadline: deadline || null,
        publishStatus: isScheduled ? 'Un_Publish' : 'Published',
      }),
      totalNum: totalNum || message.totalNum,
    })
  })
  // Pupils hand in while the teacher is elsewhere.
  onPageShow(() => void list.load())

  if (isPreview) onScopeDispose(() => commonPreviewKey.remove())

  return { isPreview, homeworkId, homework, loadHomework, list }
}

function readPreview(): CommonHomework {
  const form = formIn(commonPreviewKey.get())
  if (!form) toast('预览数据不存在')
  return form ? previewedHomework(form) : noHomework
}

import { ref } from 'vue'
import type { AnswerImage, UploadWorkItem } from '@/api/essays/essays'
import { askModal, toast } from '@/platform/dialogs'
import { generateLocalId } from '@/utils/lists/localId'
import { discardPictures, picturesOf, retryPictures } from '@/utils/pictures/pictureList'
import type { CardWork } from './storageKeys'

export interface WorkListOptions {
  /** The page's word for one work, used in messages. */
  noun: string
  /** The maximum number of pictures of a work. */
  maxPictures: number
}

export type WorkList = ReturnType<typeof useWorkList>

export const newWork = (images: AnswerImage[] = []): CardWork => ({
  _id: generateLocalId(),
  name: '',
  userImgAnswerList: images,
})

export const discardWorks = (works: Array<{ _id: string }>) =>
  discardPictures(works.map(({ _id }) => _id))

/** The works that a page prepares for grading, one card each. */
export function useWorkList({ noun, maxPictures }: WorkListOptions) {
  const works = ref([newWork()])

  function add() {
    works.value.push(newWork())
  }

  async function remove({ _id }: UploadWorkItem) {
    const position = works.value.findIndex((work) => work._id === _id) + 1
    const title = `是否确认删除第${position}篇${noun}`
    const answer = await askModal({ title, content: '', confirmText: '确认', danger: true })
    if (answer !== 'confirmed') return
    works.value = works.value.filter((work) => work._id !== _id)
    discardWorks([{ _id }])
    toast('已删除')
  }

  /** True while a picture is not uploaded yet; also shows a toast and retries failed uploads. */
  function hasPendingUploads() {
    const waiting = works.value.flatMap(({ _id }, index) =>
      picturesOf(_id)
        .filter(({ status }) => status !== 'success')
        .map(({ status }) => ({ status, position: index + 1 })),
    )
    const failed = waiting.find(({ status }) => status === 'failed')
    if (failed) toast(`第${failed.position}篇有图片上传失败，正在重新上传`)
    else if (waiting.length) toast('请等待所有图片上传完成')
    // Retry all at once: after a network outage, thirty pictures may have failed.
    retryPictures(works.value.map(({ _id }) => _id))
    return waiting.length > 0
  }

  /** Whether the works can be submitted; if not, tells the teacher what is missing. */
  function areReady() {
    if (!works.value.length || hasPendingUploads()) return false
    const problem = problemOf(works.value)
    if (!problem) return true
    void askModal({
      title: '温馨提示',
      content: problem,
      confirmText: '知道啦',
      showCancel: false,
    })
    return false
  }

  function problemOf(list: CardWork[]) {
    const missing = list.findIndex((work) => !work.userImgAnswerList.length)
    if (missing >= 0 && list.length === 1) return `请上传第1篇${noun}的图片`
    if (missing >= 0) return `当前第${missing + 1}篇未上传图片，如果不需要请删除`
    // Works that another page has left unsent may have more.
    const full = list.findIndex((work) => work.userImgAnswerList.length > maxPictures)
    return full >= 0 && `第${full + 1}篇最多只能有${maxPictures}张图片，请删除多余的图片`
  }

  /** The works as the service takes them. */
  const toSubmit = (): UploadWorkItem[] =>
    works.value.map(({ _id, name, userImgAnswerList }) => ({ _id, name, userImgAnswerList }))

  return { works, noun, maxPictures, add, remove, hasPendingUploads, areReady, toSubmit }
}

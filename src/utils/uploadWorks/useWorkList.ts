import { ref } from 'vue'
import type { AnswerImage, UploadWorkItem } from '@/api/essays/essays'
import { askModal, toast } from '@/platform/dialogs'
import { openPage } from '@/platform/pages'
import { generateLocalId } from '@/utils/lists/localId'
import { discardPictures, picturesOf, retryPictures } from '@/utils/pictures/pictureList'
import type { CardWork } from './storageKeys'
import { joinById, takeCameraWorks } from './unsentWorks'

export interface WorkListOptions {
  /** The page's word for one work, used in messages. */
  noun: string
  /** How works are counted: 第1篇, 第1份. */
  unit?: '篇' | '份'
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

export const isEmptyWork = (work: CardWork) => !work.name && !work.typedText && !hasPictures(work)

/** Also when they are still being uploaded. */
export const hasPictures = ({ _id, userImgAnswerList }: CardWork) =>
  userImgAnswerList.length > 0 || picturesOf(_id).length > 0

/** The works that a page prepares for grading, one card each. */
export function useWorkList({ noun, unit = '篇', maxPictures }: WorkListOptions) {
  const works = ref([newWork()])

  function add() {
    works.value.push(newWork())
  }

  async function remove({ _id }: UploadWorkItem) {
    const position = works.value.findIndex((work) => work._id === _id) + 1
    const title = `是否确认删除第${position}${unit}${noun}`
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
    if (failed) toast(`第${failed.position}${unit}有图片上传失败，正在重新上传`)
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
    if (missing >= 0 && list.length === 1) return `请上传第1${unit}${noun}的图片`
    if (missing >= 0) return `当前第${missing + 1}${unit}未上传图片，如果不需要请删除`
    // Works that another page has left unsent may have more.
    const full = list.findIndex((work) => work.userImgAnswerList.length > maxPictures)
    return full >= 0 && `第${full + 1}${unit}最多只能有${maxPictures}张图片，请删除多余的图片`
  }

  /** The works as the service takes them. */
  const toSubmit = (): UploadWorkItem[] =>
    works.value.map(({ _id, name, userImgAnswerList }) => ({ _id, name, userImgAnswerList }))

  /** Puts works at the front of the list; cards that the teacher has already started stay. */
  function prepend(returned: CardWork[]) {
    works.value = joinById([...returned, ...works.value.filter((work) => !isEmptyWork(work))])
  }

  /**
   * Opens the camera at one of the works, which are stored under this name; it returns the whole
   * list.
   */
  async function photograph(index: number, name: string) {
    // With a type, the camera takes at most four pictures of each work.
    const type = maxPictures === 4 ? '&type=1' : ''
    const query = `position=${index}&storageKey=${encodeURIComponent(name)}${type}`
    await openPage(`/pages/zw/upload/custom-camera?${query}`, {
      on: { reloadPage: ({ imgList }) => (works.value = mergeWorks(works.value, imgList)) },
    })
  }

  /**
   * After an expired session the camera is recreated without a channel to its opener, so it leaves
   * its works in storage.
   */
  function takeFromCamera(name: string) {
    const left = takeCameraWorks(name)
    if (left.length) prepend(left)
  }

  return {
    works,
    noun,
    maxPictures,
    add,
    remove,
    hasPendingUploads,
    areReady,
    toSubmit,
    prepend,
    photograph,
    takeFromCamera,
  }
}

/** The camera returns the whole list, so a work that is missing from it was deleted there. */
export function mergeWorks(own: CardWork[], returned: UploadWorkItem[]): CardWork[] {
  const back = new Map(returned.map((work) => [work._id, work]))
  const remaining = own.filter(({ _id }) => back.has(_id))
  const ids = new Set(remaining.map(({ _id }) => _id))
  return [
    ...remaining.map((work) => {
      const { name, userImgAnswerList } = back.get(work._id)!
      return { ...work, name, userImgAnswerList }
    }),
    ...returned.filter(({ _id }) => !ids.has(_id)),
  ]
}

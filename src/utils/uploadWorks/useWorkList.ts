import { ref } from 'vue'
import type { AnswerImage, UploadWorkItem } from '@/api/essays/essays'
import { askModal, toast } from '@/platform/dialogs'
import { generateLocalId } from '@/utils/lists/localId'
import { areUploaded, finishUploads } from '@/utils/pictures/areUploaded'
import { discardPictures, listOf, picturesOf } from '@/utils/pictures/pictureList'
import type { CardWork } from './stacks'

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
  listId: generateLocalId(),
  name: '',
  userImgAnswerList: images,
})

/** The same works with picture lists of their own, since only one view may use a list. */
export const copyWorks = (works: CardWork[]): CardWork[] =>
  works.map((work) => ({ ...work, listId: generateLocalId() }))

export const discardWorks = (works: CardWork[]) =>
  discardPictures(works.map(({ listId }) => listId))

export const isEmptyWork = (work: CardWork) => !work.name && !work.typedText && !hasPictures(work)

/** Also when they are still being uploaded. */
export const hasPictures = ({ listId, userImgAnswerList }: CardWork) =>
  userImgAnswerList.length > 0 || picturesOf(listId).length > 0

/** The works that a page prepares for grading, one card each. */
export function useWorkList({ noun, unit = '篇', maxPictures }: WorkListOptions) {
  const works = ref([newWork()])

  function add() {
    works.value.push(newWork())
  }

  async function remove(unwanted: CardWork) {
    const position = works.value.findIndex(({ _id }) => _id === unwanted._id) + 1
    const title = `是否确认删除第${position}${unit}${noun}`
    const answer = await askModal({ title, content: '', confirmText: '确认', danger: true })
    if (answer !== 'confirmed') return
    works.value = works.value.filter(({ _id }) => _id !== unwanted._id)
    discardWorks([unwanted])
    toast('已删除')
  }

  const pictureLists = () => works.value.map(({ listId }) => listOf(listId))

  /** Whether nothing is left to upload; if something is, says so. */
  const isUploaded = () => areUploaded(pictureLists(), (index) => `第${index + 1}${unit}`)

  /** The same, once running uploads have ended. */
  async function isUploadedSoon() {
    await finishUploads(pictureLists())
    return isUploaded()
  }

  /** Whether the works can be submitted; if not, tells the teacher what is missing. */
  function areReady() {
    if (!works.value.length || !isUploaded()) return false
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
    return missing >= 0 && `当前第${missing + 1}${unit}未上传图片，如果不需要请删除`
  }

  /** The works as the service takes them. */
  const toSubmit = (): UploadWorkItem[] =>
    works.value.map(({ _id, name, userImgAnswerList }) => ({ _id, name, userImgAnswerList }))

  return { works, noun, maxPictures, add, remove, isUploadedSoon, areReady, toSubmit }
}

import { computed, onScopeDispose, reactive, ref, shallowRef } from 'vue'
import { failureMessage } from '@/api/failure'
import { PupilOrder } from '@/api/homework/homework'
import { createCaptureList } from '@/components/capture/captureList'
import { askModal } from '@/platform/dialogs'
import { trackLatest } from '@/utils/page/trackLatest'
import { discardPictures, type PictureList } from '@/utils/pictures/pictureList'
import {
  namesOf,
  notWaitedFor,
  unsentPhotos,
  type PupilWorks,
  type WaitingPupil,
} from './pupilWorks'

interface Options {
  homeworkId: string
  /** Is the first to be photographed, if still waiting. */
  firstPupil?: string
  getWorks: () => Promise<PupilWorks>
  /** See `useCaptureToast`. */
  notify: (text: string, duration?: number) => boolean
}

/**
 * The pupils whose work is still to be photographed, and their pictures, which survive a reload of
 * the app. They are kept by the pupil's id, so that no reply about pupils can touch them.
 */
export function useWaitingPupils({ homeworkId, firstPupil, getWorks, notify }: Options) {
  const works = shallowRef<PupilWorks>()
  const pupils = shallowRef<WaitingPupil[]>([])
  const current = shallowRef<WaitingPupil>()
  const state = ref<'loading' | 'loaded' | 'failed'>('loading')
  const order = ref<PupilOrder>(PupilOrder.roster)
  const keyword = ref('')
  /** The latest answer to a search. Until there is one, the popup goes on listing everybody. */
  const found = shallowRef<{ keyword: string; pupils: WaitingPupil[] }>()
  /** The ids of pupils whose work is being submitted: it takes no more photos. */
  const sending = reactive(new Set<string>())
  /**
   * The pupils, by their ids, whose work may have arrived, because the reply got lost. It counts as
   * submitted once the service no longer waits for them.
   */
  const doubtful = new Map<string, WaitingPupil>()
  /** A reply that was on its way when they were submitted must not bring them back. */
  const submitted = new Set<string>()

  const lists = new Map<string, PictureList>()
  onScopeDispose(() => lists.forEach((list) => list.close()))
  const workId = (id: string) => `camera_${homeworkId}_${id}`
  /** Only for pupils that the service has listed. */
  const picturesOf = ({ id }: WaitingPupil) => lists.get(id)!

  async function getPupils(studentName: string): Promise<WaitingPupil[]> {
    works.value ??= await getWorks()
    const { limit, getPupils: request } = works.value
    const listed = await request({ studentName, sortType: order.value })
    const byId = new Map<string, WaitingPupil>()
    for (const pupil of listed) {
      if (submitted.has(pupil.id) || byId.has(pupil.id)) continue
      byId.set(pupil.id, pupil)
      if (lists.has(pupil.id)) continue
      const options = { limit, notify, keepsUploaded: true }
      lists.set(pupil.id, createCaptureList(workId(pupil.id), options))
    }
    return [...byId.values()]
  }

  const newLoad = trackLatest()
  onScopeDispose(newLoad)
  async function load() {
    const isLatest = newLoad()
    if (!pupils.value.length) state.value = 'loading'
    try {
      const listed = await getPupils('')
      if (!isLatest()) return
      const isListed = ({ id }: WaitingPupil) => listed.some((pupil) => pupil.id === id)
      tellUnsent(pupils.value.filter((pupil) => !isListed(pupil)))
      pupils.value = listed
      if (state.value !== 'loaded') void offerLeft(listed)
      state.value = 'loaded'
      const { id = firstPupil } = current.value ?? {}
      const same = pupils.value.find((pupil) => pupil.id === id)
      // A pupil who is no longer listed stays the current one: the pictures are still there.
      current.value = same ?? current.value ?? pupils.value[0]
    } catch (error) {
      if (!isLatest()) return
      if (state.value === 'loading') state.value = 'failed'
      notify(failureMessage(error, '获取学生列表失败'))
    }
  }

  /** They have handed in elsewhere. Their photos stay in case that work is deleted. */
  function tellUnsent(gone: WaitingPupil[]) {
    // What becomes of those who are being submitted is told with the outcome.
    const unsent = gone.filter(
      (pupil) =>
        !sending.has(pupil.id) && !doubtful.has(pupil.id) && picturesOf(pupil).pictures.length,
    )
    if (!unsent.length) return
    void askModal({
      title: notWaitedFor,
      content: unsentPhotos(unsent),
      confirmText: '知道了',
      showCancel: false,
    })
  }

  /**
   * Photos that a closed app has left come back in sight: their pupils may have handed in something
   * else since.
   */
  async function offerLeft(listed: WaitingPupil[]) {
    const left = listed.filter((pupil) => picturesOf(pupil).pictures.length)
    if (!left.length) return
    const answer = await askModal({
      title: '上次拍的照片还没有提交',
      content: `${namesOf(left)}的照片还在，是否继续使用？`,
      confirmText: '继续使用',
      cancelText: '全部删除',
      danger: 'cancel',
    })
    if (answer === 'refused') for (const pupil of left) picturesOf(pupil).setUploaded([])
  }

  const newSearch = trackLatest()
  async function search() {
    const isLatest = newSearch()
    const wanted = keyword.value
    if (!wanted) return void (found.value = undefined)
    try {
      const listed = await getPupils(wanted)
      if (isLatest()) found.value = { keyword: wanted, pupils: listed }
    } catch (error) {
      if (isLatest()) notify(failureMessage(error, '获取学生列表失败'))
    }
  }

  async function sortBy(wanted: PupilOrder) {
    if (wanted === order.value) return
    order.value = wanted
    await Promise.all([load(), search()])
  }

  /** In place of a pupil who has left, whoever followed on the earlier strip becomes the current one. */
  function goOn(
    strip: WaitingPupil[],
    from = strip.findIndex(({ id }) => id === current.value?.id),
  ) {
    const isLeft = ({ id }: WaitingPupil) => pupils.value.some((pupil) => pupil.id === id)
    current.value = [...strip.slice(Math.max(from, 0)), ...strip].find(isLeft)
  }

  /**
   * Takes submitted pupils off the lists. If the current one is among them, the pupil `from` that
   * position on follows.
   */
  function remove(ids: string[], from = 0) {
    for (const id of ids) {
      submitted.add(id)
      lists.delete(id)
    }
    discardPictures(ids.map(workId))
    const isLeft = ({ id }: WaitingPupil) => !ids.includes(id)
    const strip = pupils.value
    pupils.value = strip.filter(isLeft)
    if (current.value && !isLeft(current.value)) goOn(strip, from)
    if (found.value) found.value = { ...found.value, pupils: found.value.pupils.filter(isLeft) }
  }

  /** Deletes the pictures of everybody, except of those whose submission may still fail. */
  function discardAll() {
    discardPictures([...lists.keys()].filter((id) => !sending.has(id)).map(workId))
  }

  return {
    works,
    pupils,
    current,
    state,
    order,
    keyword,
    found,
    sending,
    doubtful,
    /** What the popup lists. */
    listed: computed(() => (keyword.value && found.value?.pupils) || pupils.value),
    picturesOf,
    load,
    search,
    sortBy,
    goOn,
    remove,
    discardAll,
  }
}

import { computed, onScopeDispose, reactive, ref, shallowReactive, shallowRef } from 'vue'
import { failureMessage } from '@/api/failure'
import { PupilOrder } from '@/api/homework/homework'
import { createCaptureList } from '@/components/capture/captureList'
import { distinctName } from '@/utils/lists/distinctName'
import { trackLatest } from '@/utils/page/trackLatest'
import { discardPictures, type PictureList } from '@/utils/pictures/pictureList'
import { pupilListId, type PupilWorks, type WaitingPupil } from './pupilWorks'

export interface WaitingOptions {
  homeworkId: string
  /**
   * The id of the pupil whose own page lies beneath, and has the pictures when the camera closes. Is
   * the first to be photographed, if still waiting.
   */
  openedFor?: string
  /** Is photographed first in place of that one. */
  resumedPupil?: string
  getWorks: () => Promise<PupilWorks>
  /** See `useCaptureToast`. */
  notify: (text: string, duration?: number) => boolean
}

/**
 * The pupils whose work is still to be photographed, and their pictures, which survive a reload of
 * the app. They are kept by the pupil's id, so that no reply about pupils can touch them.
 */
export function useWaitingPupils(options: WaitingOptions) {
  const { homeworkId, openedFor, resumedPupil, getWorks, notify } = options
  const works = shallowRef<PupilWorks>()
  /** The latest list of the service. */
  const everybody = shallowRef<WaitingPupil[]>([])
  /** The ids of those who have left the lists for good, whatever a late reply says. */
  const submitted = reactive(new Set<string>())
  const isMissing = ({ id }: WaitingPupil) => !submitted.has(id)
  const pupils = computed(() => everybody.value.filter(isMissing))
  const isListed = ({ id }: WaitingPupil) => pupils.value.some((pupil) => pupil.id === id)
  const current = shallowRef<WaitingPupil>()
  const state = ref<'loading' | 'loaded' | 'failed'>('loading')
  const order = ref<PupilOrder>(PupilOrder.roster)
  const keyword = ref('')
  /** The latest answer to a search. Until there is one, the popup goes on listing everybody. */
  const found = shallowRef<{ keyword: string; pupils: WaitingPupil[] }>()

  /** Also those who have handed in since: whoever has the same name must not pass for them. */
  const known = shallowReactive(new Map<string, WaitingPupil>())
  const nameOf = (pupil: WaitingPupil) => distinctName(pupil, [...known.values()])

  const lists = new Map<string, PictureList>()
  onScopeDispose(() => lists.forEach((list) => list.close()))
  const workId = (id: string) => pupilListId(homeworkId, id)
  /** Only for pupils that the service has listed. */
  const picturesOf = ({ id }: WaitingPupil) => lists.get(id)!

  async function getPupils(studentName: string): Promise<WaitingPupil[]> {
    works.value ??= await getWorks()
    const { limit, getPupils: request } = works.value
    const listed = await request({ studentName, sortType: order.value })
    const byId = new Map<string, WaitingPupil>()
    for (const pupil of listed) {
      if (byId.has(pupil.id)) continue
      byId.set(pupil.id, pupil)
      known.set(pupil.id, pupil)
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
      everybody.value = listed
      state.value = 'loaded'
      const { id = resumedPupil ?? openedFor } = current.value ?? {}
      const same = pupils.value.find((pupil) => pupil.id === id)
      const [first] = pupils.value
      // She has the pages of another pupil in her hand.
      if (!same && !current.value && first && id && id === openedFor) {
        notify(`该学生已不在未交名单中，现在拍的是${nameOf(first)}`, 3000)
      }
      // A pupil who is no longer listed stays the current one: the pictures are still there.
      current.value = same ?? current.value ?? first
    } catch (error) {
      if (!isLatest()) return
      if (state.value === 'loading') state.value = 'failed'
      notify(failureMessage(error, '获取学生列表失败'))
    }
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

  /**
   * Takes submitted pupils off the lists. In place of the current one follows the next from there, or
   * from `position` on the strip.
   */
  function remove(taken: WaitingPupil[], position?: number) {
    const strip = pupils.value
    for (const { id } of taken) submitted.add(id)
    discardPictures(taken.map(({ id }) => workId(id)))
    if (!current.value || isMissing(current.value)) return
    const from = position ?? strip.findIndex(({ id }) => id === current.value?.id)
    current.value = [...strip.slice(Math.max(from, 0)), ...strip].find(isListed)
  }

  /** Deletes the pictures of everybody but these, and the pupil whose page has them now. */
  function discardAll(kept: Set<string>) {
    const unwanted = [...lists.keys()].filter((id) => id !== openedFor && !kept.has(id))
    discardPictures(unwanted.map(workId))
  }

  return {
    works,
    pupils,
    isListed,
    nameOf,
    current,
    state,
    order,
    keyword,
    found,
    /** What the popup lists. */
    listed: computed(() =>
      keyword.value && found.value ? found.value.pupils.filter(isMissing) : pupils.value,
    ),
    picturesOf,
    load,
    search,
    sortBy,
    remove,
    discardAll,
  }
}

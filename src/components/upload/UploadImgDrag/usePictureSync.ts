import { computed, onMounted, watch } from 'vue'
import type { AnswerImage } from '@/api/essays/essays'
import { toast } from '@/platform/dialogs'
import { uploadedPictures, type PictureList } from '@/utils/pictures/pictureList'
import { overflowMessage } from './pickRules'

interface Options {
  list: PictureList
  /** The maximum number of initial pictures. */
  size: number
  /** The parent's list of pictures. */
  given: () => AnswerImage[] | undefined
  /** The list always belongs to the same record, so what is on its way stays when it changes. */
  keepsPending?: boolean
  report: (pictures: AnswerImage[]) => void
}

/** Two-way sync between the uploader's pictures and the parent's list of uploaded ones. */
export function usePictureSync({
  list,
  size,
  given,
  keepsPending = Boolean(list.workId),
  report,
}: Options) {
  const addresses = (images: AnswerImage[] = []) => images.map(({ imgUrl }) => imgUrl)
  const stored = computed(() => addresses(uploadedPictures(list.pictures)))
  /** The URLs last exchanged with the parent, in either direction. */
  let known: string[] = []

  function follow(urls: string[]) {
    if (isSame(urls, known)) return
    // Without a work id the parent may have switched to another pupil, so replace everything.
    if (keepsPending) applyParentList(list, urls, known)
    else if (!isSame(urls, stored.value)) list.setUploaded(urls)
    known = urls
  }

  function reportChange() {
    if (isSame(stored.value, known)) return
    known = stored.value
    report(uploadedPictures(list.pictures))
  }

  const initial = addresses(given())
  follow(initial.slice(0, size))
  if (initial.length > size) toast(overflowMessage(size))
  // The parent must not send pictures that are not on the screen.
  known = initial
  onMounted(reportChange)
  watch(() => addresses(given()), follow)
  watch(stored, reportChange)
}

const isSame = (one: string[], other: string[]) =>
  one.length === other.length && one.every((address, place) => address === other[place])

/**
 * Applies the parent's change to a work's list. Pictures that the parent does not know yet stay:
 * pending uploads, and those that finished while the page was closed.
 */
function applyParentList(list: PictureList, urls: string[], known: string[]) {
  const own = list.pictures.filter(({ url }) => url)
  const ids = urls.map((wanted) => {
    const place = own.findIndex(({ url }) => url === wanted)
    if (place >= 0) return own.splice(place, 1)[0].id
    list.addUploaded([wanted])
    return list.pictures.at(-1)!.id
  })
  for (const { id, url } of own) if (known.includes(url)) list.remove(id)
  list.reorder(ids)
}

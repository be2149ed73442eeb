import { computed, onMounted, watch } from 'vue'
import type { AnswerImage } from '@/api/essays/essays'
import { uploadedPictures, type PictureList } from '@/utils/pictures/pictureList'

interface Options {
  list: PictureList
  /** The most pictures shown at the start. */
  size: number
  /** The pictures as the page has them. */
  given: () => AnswerImage[] | undefined
  report: (pictures: AnswerImage[]) => void
}

/** Keeps the uploader's pictures and the page's list of stored ones in step, both ways. */
export function useStoredPictures({ list, size, given, report }: Options) {
  const addresses = (images: AnswerImage[] = []) => images.map(({ imgUrl }) => imgUrl)
  const stored = computed(() => addresses(uploadedPictures(list.pictures)))
  /** What the page has been told, or has said itself. */
  let known: string[] = []

  function follow(urls: string[]) {
    if (isSame(urls, known)) return
    // Without the id of a work, the page may now be showing another pupil's.
    if (list.workId) takeOver(list, urls, known)
    else if (!isSame(urls, stored.value)) list.setUploaded(urls)
    known = urls
  }

  function reportChange() {
    if (isSame(stored.value, known)) return
    known = stored.value
    report(uploadedPictures(list.pictures))
  }

  follow(addresses(given()).slice(0, size))
  onMounted(reportChange)
  watch(() => addresses(given()), follow)
  watch(stored, reportChange)
}

const isSame = (one: string[], other: string[]) =>
  one.length === other.length && one.every((address, place) => address === other[place])

/**
 * The page has changed the list of a work itself. What it has not been told of yet stays: pictures
 * on their way, and those stored while the page was closed.
 */
function takeOver(list: PictureList, urls: string[], known: string[]) {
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

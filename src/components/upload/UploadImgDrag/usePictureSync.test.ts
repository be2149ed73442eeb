/*
 * Connects a picture list to a ref that plays the parent, and checks what crosses between them in
 * either direction. Reports are written back to the ref, so each returns as a change by the parent
 * that must be recognised as already known. Lists are compared as strings of their addresses, with
 * `*` for a picture that has no URL yet. Watchers run later, so a test awaits nextTick between a
 * change and its result.
 */
import { mount } from '@vue/test-utils'
import { beforeEach, expect, it } from 'vitest'
import { defineComponent, nextTick, onScopeDispose, ref } from 'vue'
import type { AnswerImage } from '@/api/essays/essays'
import { dialogs } from '@/platform/dialogs'
import { stubUploads } from '@/testSupport'
import {
  createPictureList,
  discardAllPictures,
  type PictureList,
} from '@/utils/pictures/pictureList'
import { usePictureSync } from './usePictureSync'

const images = (addresses: string) => [...addresses].map((imgUrl) => ({ imgUrl }))
const letters = (pictures: Array<{ imgUrl: string }>) =>
  pictures.map(({ imgUrl }) => imgUrl).join('')
const shown = (list: PictureList) => list.pictures.map(({ url }) => url || '*').join('')

// The list of a draft outlives its page, so pictures left by one test would turn up in the next.
beforeEach(discardAllPictures)

/** A page with the pictures `start`, and an uploader that shows them. */
function open(
  start: string,
  {
    draftId,
    keepsPending,
    size = 6,
  }: { draftId?: string; keepsPending?: boolean; size?: number } = {},
) {
  const page = ref<AnswerImage[]>(images(start))
  const reports: string[] = []
  let list!: PictureList
  const view = mount(
    defineComponent(() => {
      list = createPictureList({ draftId, store: stubUploads().store })
      onScopeDispose(() => list.close())
      usePictureSync({
        list,
        size,
        keepsPending,
        given: () => page.value,
        report(pictures) {
          reports.push(letters(pictures))
          page.value = pictures
        },
      })
      return () => null
    }),
  )
  return { page, reports, list, view }
}

it("emits every change of the uploaded pictures, but does not echo the parent's own", async () => {
  const { page, reports, list, view } = open('abcdef')
  expect([shown(list), reports]).toEqual(['abcdef', []])

  list.addUploaded(['x'])
  await nextTick()
  list.remove(list.pictures[0].id)
  await nextTick()
  expect(reports).toEqual(['abcdefx', 'bcdefx'])

  page.value = images('fx')
  await nextTick()
  expect([shown(list), reports.length]).toEqual(['fx', 2])

  view.unmount()
  // Whatever closing does to the list must not reach the parent, whose pictures outlast the
  // uploader.
  await nextTick()
  expect(letters(page.value)).toBe('fx')
})

it('takes from the parent what does not fit, so that it is not sent unseen', () => {
  const { page, list } = open('abcdefgh')
  // Eight are given and six fit. The sync keeps all eight as the last known state, so on mounting
  // it sees a difference and reports the six that are shown.
  expect([shown(list), letters(page.value)]).toEqual(['abcdef', 'abcdef'])
  expect(dialogs.toast?.text).toBe('单次最多上传6张图片')
})

it.each([
  {
    draftId: undefined,
    what: 'shows nothing but its pictures: it may be another pupil now',
    result: 'cad',
  },
  { draftId: 'work', what: 'keeps what is still on its way for the same work', result: 'c*ad' },
  { keepsPending: true, what: 'keeps that also without a draft, if it says so', result: 'c*ad' },
])('a page that changes the list itself $what', async ({ draftId, keepsPending, result }) => {
  const { page, list } = open('ab', { draftId, keepsPending })
  // The stubbed upload is not accepted here, so this picture stays without a URL.
  void list.add([{ path: 'tmp/1/new.jpg' }])
  const [a, b, waiting] = list.pictures.map(({ id }) => id)
  // Puts the pending picture second, between a and b. When the parent then sends c, a, d, a merge
  // adds c and d, removes b, which the parent knew, and leaves the pending one second: c*ad. A
  // replacement leaves just cad.
  list.reorder([a, waiting, b])
  page.value = images('cad')
  await nextTick()
  expect(shown(list)).toBe(result)
})

it('emits pictures that finished uploading while the page was closed', async () => {
  const first = open('ab', { draftId: 'work' })
  first.list.addUploaded(['late'])
  // Unmounting in the same tick gives the watcher no chance to report the new picture, as if its
  // upload had finished after the page was closed.
  first.view.unmount()
  const { reports, list } = open('ab', { draftId: 'work' })
  expect(shown(list)).toBe('ablate')
  // The parent still gives a and b. The third picture is unknown to it, so it is kept and reported
  // on mounting.
  expect(reports).toEqual(['ablate'])
})

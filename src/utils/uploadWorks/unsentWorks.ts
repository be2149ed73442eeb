import type { GradingStandard } from '@/api/questions/questions'
import { draftKey } from '@/platform/drafts'
import { reserveName } from '@/platform/nameLock'
import { storedNames } from '@/platform/storage'
import { generateLocalId } from '@/utils/lists/localId'
import { cameraId, discardPictures, movePictures, picturesOf } from '@/utils/pictures/pictureList'
import {
  cameraWorksKeyOf,
  pageNameOf,
  standardKeyOf,
  worksKeyOf,
  worksName,
  type CardWork,
} from './storageKeys'

/**
 * Works that were prepared and not sent, with the grading standard that belongs to them. Stored as
 * a pair under a short name, they need no more room than where they come from, which may be all
 * that a full storage has.
 */
const unsentKey = draftKey<[works: CardWork[], standard?: GradingStandard]>('unsent')

let latestName = worksName

/** The name under which the upload page that was opened last stores its works. */
export const latestWorksName = () => latestName

/** The names that this window's open upload pages have reserved. */
const ownNames = new Set<string>()

/** What an upload page stores its works under, until it calls `release`. */
function open(name: string, release?: () => void) {
  latestName = name
  ownNames.add(name)
  return {
    name,
    release() {
      ownNames.delete(name)
      release?.()
    },
  }
}

async function openNew(base: string) {
  const name = `${base}_${generateLocalId()}`
  return open(name, await reserveName(name))
}

/**
 * Gives an upload page the first of these names that no other open page uses, in this window or
 * another one; if all are taken, a new one that begins with `base`.
 */
export async function openFreeName(names: string[], base: string) {
  for (const name of new Set([...names, base])) {
    const release = await reserveName(name)
    if (release) return open(name, release)
  }
  return openNew(base)
}

/**
 * Reserves an upload page's works for its camera: after a reload or an expired session, that page
 * is no longer beneath it. Undefined when another window has them, as in a duplicated tab.
 */
export async function reserveForCamera(name: string) {
  const release = await reserveName(name)
  return release ?? (ownNames.has(name) ? () => {} : undefined)
}

/**
 * Gives an upload page a name for its works that no other open page uses, in this window or another
 * one, until it calls `release`. Works that closed pages have left are kept aside, to be offered
 * again.
 */
export async function openWorksDraft() {
  const left = storedNames(worksName).map(pageNameOf)
  let own: { name: string; release: () => void } | undefined
  for (const name of new Set([worksName, ...left])) {
    const release = await reserveName(name)
    if (!release) continue
    if (keepAside(name) && !own) own = { name, release }
    else release()
  }
  return own ? open(own.name, own.release) : openNew(worksName)
}

/** Moves the works under that name to the unsent ones. False when the storage refuses it. */
function keepAside(name: string): boolean {
  const cameraKey = cameraWorksKeyOf(name)
  const pageKey = worksKeyOf(name)
  const standardKey = standardKeyOf(name)
  const fromCamera = cameraKey.get() ?? []
  const fromPage = pageKey.get() ?? []
  const standard = standardKey.get() ?? unsentKey.get()?.[1]
  if (!fromCamera.length && !fromPage.length) return true

  for (const key of [cameraKey, pageKey, standardKey]) key.remove()
  // The camera's copy of a work comes first, because it is newer than the page's.
  const works = joinById([...fromCamera, ...fromPage, ...unsentWorks()])
  if (unsentKey.set([works, standard])) {
    for (const { _id } of fromCamera) movePictures(cameraId(_id), _id)
    return true
  }
  if (fromCamera.length) cameraKey.set(fromCamera)
  if (fromPage.length) pageKey.set(fromPage)
  if (standard) standardKey.set(standard)
  return false
}

/** Of two copies of a work, the later one only adds what the earlier one lacks. */
export function joinById(works: CardWork[]): CardWork[] {
  const byId = new Map<string, CardWork>()
  for (const work of works) byId.set(work._id, { ...work, ...byId.get(work._id) })
  return [...byId.values()]
}

export const unsentWorks = (): CardWork[] => unsentKey.get()?.[0] ?? []

/** Removes works from the unsent ones. Another window may have taken some of them before. */
export function takeUnsentWorks(wanted: CardWork[]) {
  const ids = new Set(wanted.map(({ _id }) => _id))
  const [works, standard] = unsentKey.get() ?? [[]]
  const rest = works.filter(({ _id }) => !ids.has(_id))
  if (rest.length) unsentKey.set([rest, standard])
  else unsentKey.remove()
  return { works: works.filter(({ _id }) => ids.has(_id)), standard: standard ?? undefined }
}

/** Takes the works that a camera left for the open page, once all their pictures are uploaded. */
export function takeCameraWorks(name: string): CardWork[] {
  const key = cameraWorksKeyOf(name)
  const works = key.get() ?? []
  const ids = works.map(({ _id }) => cameraId(_id))
  if (ids.some((id) => picturesOf(id).some(({ status }) => status !== 'success'))) return []
  discardPictures(ids)
  key.remove()
  return works
}

import { reserveName } from '@/platform/nameLock'
import { storedNames } from '@/platform/storage'
import { generateLocalId } from '@/utils/lists/localId'

/** Where an open page stores unsent work. No other page has it, in this window or another one. */
export interface DraftPlace {
  name: string
  /** Lets other pages have it, with what is stored there. */
  release: () => void
}

/** Those of this window's open pages. */
const held = new Map<string, DraftPlace>()

export const isHeldHere = (name: string) => held.has(name)

/** Undefined when an open page has the place. */
export async function holdPlace(name: string): Promise<DraftPlace | undefined> {
  const free = await reserveName(name)
  if (!free || held.has(name)) return undefined
  const place = {
    name,
    release() {
      // Another page may have it by now.
      if (held.get(name) !== place) return
      held.delete(name)
      free()
    },
  }
  held.set(name, place)
  return place
}

/** The first page's place has the plain name. Those of others, opened meanwhile, add an ending. */
export const placesOf = (first: string) =>
  storedNames(first).filter((name) => /^(_o\d+)?$/.test(name.slice(first.length)))

/** Holds the first wanted place that closed pages have left. */
export async function holdLeft(
  first: string,
  isWanted: (name: string) => boolean = () => true,
): Promise<DraftPlace | undefined> {
  for (const name of placesOf(first)) {
    const place = isWanted(name) ? await holdPlace(name) : undefined
    // Another window may have emptied it meanwhile.
    if (place && isWanted(name)) return place
    place?.release()
  }
  return undefined
}

/** Holds a place with nothing in it. */
export async function holdNew(first: string): Promise<DraftPlace> {
  const place = placesOf(first).includes(first) ? undefined : await holdPlace(first)
  return place ?? (await holdPlace(`${first}_${generateLocalId()}`))!
}

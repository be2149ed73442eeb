import type { UploadWorkItem } from '@/api/essays/essays'
import { draftKey } from '@/platform/drafts'
import type { StorageKey } from '@/platform/storage'
import { deepClone } from '@/utils/deepClone'
import * as places from '@/utils/page/draftPlaces'

/** A work while it is prepared on its card. */
export interface CardWork extends UploadWorkItem {
  /** Of its picture list, which keeps what is not uploaded yet. */
  listId: string
  /** Typed on the card, to become a picture of the work. Not part of what is submitted. */
  typedText?: string
}

/** Works that are graded together and by the same form: one record, until they are sent. */
export interface Stack<Form = unknown> {
  /** Only a page of the same kind takes it up. */
  kind: string
  /** What the works are graded by. Missing when the camera was opened without an upload page. */
  form?: Form
  works: CardWork[]
  /** The works as the camera has them, with lists of their own. Once it closes, they replace the others. */
  camera?: CardWork[]
  /** The address of the upload page that has opened the camera. */
  page?: string
  /** The camera is opening the upload page again: it asks nothing. */
  isHandedOver?: boolean
  /** The works were sent; without a reply, they may have arrived. */
  sent?: boolean
  /** The same of what was sent by the form alone, such as homework for classes. */
  isFormSent?: boolean
}

export const essayKind = 'essay'

/** Where the first open page stores its stack; the others add an ending. */
const stackPlaces = ['imgList', 'smartHomeworkFastUploadDraft'] as const
export type StackPlace = (typeof stackPlaces)[number]

export interface HeldStack<Form> {
  key: StorageKey<Stack<Form>>
  /** Lets other pages have it. */
  release: () => void
}

/** What a full storage has refused; the camera and its upload page still need it. */
const refused = new Map<string, Stack<never>>()

export function stackKey<Form>(name: string): StorageKey<Stack<Form>> {
  const key = draftKey<Stack<Form>>(name)
  return {
    ...key,
    get: () => refused.get(name) ?? key.get(),
    set(stack) {
      const isStored = key.set(stack)
      if (isStored) refused.delete(name)
      else refused.set(name, deepClone(stack) as Stack<never>)
      return isStored
    },
    remove() {
      refused.delete(name)
      key.remove()
    },
  }
}

function stackAt<Form>({ name, release }: places.DraftPlace): HeldStack<Form> {
  return {
    key: stackKey(name),
    release() {
      refused.delete(name)
      release()
    },
  }
}

/** Holds the first of the wanted stacks that closed pages have left. */
export async function holdLeft<Form>(
  place: StackPlace,
  isWanted: (stack?: Stack<Form>) => boolean,
): Promise<(HeldStack<Form> & { stack: Stack<Form> }) | undefined> {
  const left = await places.holdLeft(place, (name) => isWanted(stackKey<Form>(name).get()))
  const own = left && stackAt<Form>(left)
  return own && { ...own, stack: own.key.get()! }
}

/** Holds a place for a new stack. */
export const holdNew = async <Form>(place: StackPlace): Promise<HeldStack<Form>> =>
  stackAt(await places.holdNew(place))

/**
 * Holds the stack for its camera, unless the upload page beneath does: after a reload, that page is
 * not open. Undefined when another window has it, as in a duplicated tab.
 */
export async function holdForCamera(name: string) {
  if (places.isHeldHere(name)) return () => {}
  const place = await places.holdPlace(name)
  return place && stackAt(place).release
}

/** The name in the camera's address, which may have none, or that of something else. */
export const stackNameFrom = (address: string) =>
  stackPlaces.some((place) => address.startsWith(place)) ? address : stackPlaces[0]

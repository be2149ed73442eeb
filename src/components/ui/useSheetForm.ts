import { inject, provide, ref, useTemplateRef, watch, type Ref } from 'vue'
import { dialogs } from '@/platform/dialogs'
import { sheetDraft, useUnsavedWork } from '@/utils/page/useUnsavedWork'

/** About ten seconds of work, in typed characters and choices: less is sooner done again. */
export const worthAsking = 5

/** Whether so many picked ones of a list are. Most of it is picked with "全选", except for a few. */
export const arePicksWorthAsking = (picked: number, offered: number) =>
  Math.min(picked, 1 + offered - picked) >= worthAsking

interface Options {
  isForm: () => boolean
  /** Undefined where the sheet is to notice it by itself. */
  unsaved: () => boolean | undefined
  /** Closes the sheet, or leaves the page. */
  leave: () => unknown
}

const choices = '[role=checkbox], [role=radio], [role=switch], [aria-pressed]'

/**
 * Notices what the teacher types and chooses in a sheet with a form, so that closing it asks before
 * this is lost.
 */
export function useSheetForm(show: Ref<boolean>, { isForm, unsaved, leave }: Options) {
  /** By field, because what is deleted in one takes nothing from the others. */
  const typed = ref(new Map<EventTarget | null, number>())
  /** By their names, because a list may render them anew. What is chosen and taken back is no work. */
  const chosen = ref(new Set<string>())
  watch(show, () => {
    typed.value = new Map()
    chosen.value = new Set()
  })

  /** Its draft knows better what would be lost, such as what may have been sent. */
  const hasDraft = inject(sheetDraft, false)
  const isUnsaved = () => {
    if (!show.value || !isForm() || hasDraft) return false
    const characters = [...typed.value.values()].reduce((sum, count) => sum + count, 0)
    return unsaved() ?? characters + chosen.value.size >= worthAsking
  }
  const content = useTemplateRef<HTMLElement>('content')
  /** Its button shows it, or a notice above the app. */
  const isSaving = () =>
    dialogs.loading !== undefined ||
    Boolean(content.value?.closest('.van-popup')?.querySelector('.van-button--loading'))
  const { goBack } = useUnsavedWork(isUnsaved, {
    leave,
    isSending: () => isUnsaved() && isSaving(),
  })
  // A sheet inside of this one is another form.
  provide(sheetDraft, false)

  /** Also in a sheet that is opened inside of this one, which has a form of its own. */
  const isInside = ({ target, currentTarget }: Event) =>
    (target as Element).closest('.van-popup') === (currentTarget as Element).closest('.van-popup')

  /** What stays of a field's text when something is typed. */
  let length = 0
  const lengthOf = ({ target }: Event) => (target as HTMLInputElement).value?.length ?? 0
  /** To be bound to what contains the form. */
  const listeners = {
    beforeinput(event: InputEvent) {
      const { selectionStart, selectionEnd } = event.target as HTMLInputElement
      const isDeletion = event.inputType.startsWith('delete')
      length = lengthOf(event) - (isDeletion ? 0 : (selectionEnd ?? 0) - (selectionStart ?? 0))
    },
    input(event: Event) {
      if (isInside(event) && (event.target as HTMLInputElement).type !== 'search') {
        const before = typed.value.get(event.target) ?? 0
        typed.value.set(event.target, Math.max(0, before + lengthOf(event) - length))
      }
      length = lengthOf(event)
    },
    click(event: Event) {
      const choice = (event.target as Element).closest(choices)
      if (!choice || !isInside(event)) return
      const name = choice.ariaLabel ?? choice.textContent
      if (!chosen.value.delete(name)) chosen.value.add(name)
    },
  }

  return { listeners, goBack }
}

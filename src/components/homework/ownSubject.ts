import type { Ref } from 'vue'
import { useIdentityStore } from '@/stores/modules/identity'
import { whenLoaded } from '@/utils/page/whenLoaded'
import { applySubject, type TitledForm } from './defaultTitle'

/** What the teacher teaches, as new homework names it. */
export async function ownSubject(unknown = '语文'): Promise<string> {
  const identity = useIdentityStore()
  const { stage, subject } = identity.currentIdentity ?? {}
  if (stage && !identity.subjectOptions.length) await identity.getSubjectListByStage(stage)
  return identity.subjectOptions.find(({ value }) => value === subject)?.label ?? unknown
}

/**
 * On a slow network, a form is shown before the subjects have loaded. A new form can be given along:
 * it takes over the subject once that is known.
 */
export function ownSubjectSoon(unknown = '语文', form?: Ref<TitledForm | undefined>) {
  const loaded = ownSubject('')
  if (form) void loaded.then((subject) => whenLoaded(form, (shown) => follow(shown, subject)))
  return Promise.race([
    loaded.then((subject) => subject || unknown),
    new Promise<string>((show) => setTimeout(show, 1000, unknown)),
  ])
}

function follow(form: TitledForm, subject: string) {
  if (!subject || form.isSubjectTouched || form.currentSubject === subject) return
  applySubject(form, subject, Date.now())
}

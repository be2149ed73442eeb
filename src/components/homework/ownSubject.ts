import { useIdentityStore } from '@/stores/modules/identity'

/** What the teacher teaches, as new homework names it. */
export async function ownSubject(unknown = '语文'): Promise<string> {
  const identity = useIdentityStore()
  const { stage, subject } = identity.currentIdentity ?? {}
  if (stage && !identity.subjectOptions.length) await identity.getSubjectListByStage(stage)
  return identity.subjectOptions.find(({ value }) => value === subject)?.label ?? unknown
}

/** On a slow network, a form is shown before the subjects have loaded. */
export const ownSubjectSoon = (unknown = '语文') =>
  Promise.race([
    ownSubject(unknown),
    new Promise<string>((show) => setTimeout(show, 1000, unknown)),
  ])

import { useIdentityStore } from '@/stores/modules/identity'

/** What the teacher teaches, as new homework names it. */
export async function ownSubject(unknown = '语文'): Promise<string> {
  const identity = useIdentityStore()
  const { stage, subject } = identity.currentIdentity ?? {}
  if (stage && !identity.subjectOptions.length) await identity.getSubjectListByStage(stage)
  return identity.subjectOptions.find(({ value }) => value === subject)?.label ?? unknown
}

/*
 * Switches the official text of a polished version to a revision and back again. What adopt
 * replaces is kept under the revision's type, and revoke writes it back. The essay needs its
 * result and its polishing before any of these functions is called.
 */
import type { RePolishType } from '@/api/essays/customPolish'
import { structureKey, writeParts, writeVersion } from '@service/areas/essays/polishKinds'
import type { StoredEssay } from '@service/areas/essays/records'
import type { Revision } from './records'
import { allRevisions, kindOf, officialText } from './tasks'

/** Makes a revision the official version, and keeps the old one. */
export function adopt(essay: StoredEssay, { id, type, content }: Revision) {
  const result = essay.correctResult!
  const parts = result.polishStructure?.[structureKey(result, kindOf(type))]
  // Has to be read before writeVersion overwrites both the text and the parts.
  const replaced = { text: officialText(essay, type), parts }
  writeVersion(result, kindOf(type), content)
  essay.polishing!.adopted[type] = { revisionId: id, replaced }
}

/**
 * Needs an adoption of this type, which canRevoke checks.
 */
export function revoke(essay: StoredEssay, type: RePolishType) {
  const { text, parts } = essay.polishing!.adopted[type]!.replaced
  // The old parts go back as they were, without splitting the text again.
  if (parts) writeParts(essay.correctResult!, kindOf(type), parts)
  else writeVersion(essay.correctResult!, kindOf(type), text)
  delete essay.polishing!.adopted[type]
}

/** An adopted revision stops being current once the teacher edits the text. */
export const isCurrent = (essay: StoredEssay, { id, type, content }: Revision) =>
  essay.polishing!.adopted[type]?.revisionId === id && officialText(essay, type) === content

export function canRevoke(essay: StoredEssay, type: RePolishType): boolean {
  const adoption = essay.polishing!.adopted[type]
  const revision = allRevisions(essay).find(({ id }) => id === adoption?.revisionId)
  return revision !== undefined && isCurrent(essay, revision)
}

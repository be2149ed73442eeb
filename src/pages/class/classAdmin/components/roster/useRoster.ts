import { reactive } from 'vue'
import {
  getPupils,
  importRoster,
  type RosterImportResult,
  type StudentRecord,
} from '@/api/classes/pupils'
import { withoutDoubles } from '@/components/classes/withoutDoubles'
import { onPageReturn, usePage } from '@/platform/pages'
import { reloadWhenOutdated } from '@/utils/page/reloadWhenOutdated'
import { trackLatest } from '@/utils/page/trackLatest'

export type Roster = ReturnType<typeof useRoster>

/** The pupils of a class, for everything on the page that shows or changes them. */
export function useRoster(classId: string) {
  const { opener } = usePage<'pages/class/classAdmin/index'>()
  const roster = reactive({
    classId,
    pupils: [] as StudentRecord[],
    isLoaded: false,
    /** The last load failed: `pupils` may be out of date. */
    hasFailed: false,
    /** What the last uploaded spreadsheet brought. */
    lastImport: undefined as RosterImportResult | undefined,
    load,
    importSheet,
  })

  const newRequest = trackLatest()

  /** `notifyOpener`: the page that opened this one shows something that has changed. */
  async function load(notifyOpener = false) {
    if (!classId) return
    const isLatest = newRequest()
    roster.hasFailed = false
    try {
      const reply = await getPupils(classId)
      if (isLatest()) {
        roster.pupils = Array.isArray(reply) ? reply.map(completed) : []
        roster.isLoaded = true
      }
    } catch (error) {
      console.warn(error)
      if (isLatest()) roster.hasFailed = true
    }
    if (notifyOpener) opener.emit('reload', { isReload: true })
  }
  reloadWhenOutdated(() => load(true))
  // A pupil who has moved to another class meanwhile would be deleted there.
  onPageReturn(() => load())

  async function importSheet(file: File) {
    // Also after a failure: the pupils may be on the list, and only the reply got lost.
    roster.lastImport = await withoutDoubles(classId, () => importRoster(classId, file)).finally(
      () => void load(true),
    )
  }

  return roster
}

/** Ids may come as numbers, but are compared as text. */
const completed = (pupil: StudentRecord): StudentRecord => ({
  ...pupil,
  id: String(pupil.id),
  name: pupil.name ?? '',
})

import { reactive } from 'vue'
import { getClassTeachers, type ClassTeacherRecord } from '@/api/classes/teachers'
import { onPageReturn } from '@/platform/pages'
import { reloadWhenOutdated } from '@/utils/page/reloadWhenOutdated'
import { trackLatest } from '@/utils/page/trackLatest'

export type ClassTeachers = ReturnType<typeof useClassTeachers>

export const isOwner = ({ role }: ClassTeacherRecord) => role === 'Creator'

/** The teachers of a class, its creator first. */
export function useClassTeachers(classId: string) {
  const teachers = reactive({
    list: [] as ClassTeacherRecord[],
    isLoaded: false,
    /** The last load failed: `list` may be out of date. */
    hasFailed: false,
    load,
  })

  const newRequest = trackLatest()

  async function load() {
    if (!classId) return
    const isLatest = newRequest()
    try {
      const reply = await getClassTeachers(classId)
      if (!isLatest()) return
      const list = Array.isArray(reply) ? reply : []
      teachers.list = [...list].sort((a, b) => Number(isOwner(b)) - Number(isOwner(a)))
      Object.assign(teachers, { isLoaded: true, hasFailed: false })
    } catch (error) {
      console.warn(error)
      if (isLatest()) teachers.hasFailed = true
    }
  }

  reloadWhenOutdated(load)
  // A colleague may have joined with the code.
  onPageReturn(load)

  return teachers
}

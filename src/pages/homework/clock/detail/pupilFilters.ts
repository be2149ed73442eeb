import type { CheckinListQuery } from '@/api/checkin/checkinRecords'
import { toggled } from '@/utils/lists/toggled'

/** Whose check-ins are listed; several apply together. */
export type PupilFilter = 'pending' | 'commented' | 'excellent' | 'late'

/** The filters after a tap on one of them, or on "all". */
export function tapFilter(filters: PupilFilter[], tapped: PupilFilter | 'all'): PupilFilter[] {
  if (tapped === 'all') return []
  const opposite = { pending: 'commented', commented: 'pending', excellent: '', late: '' }[tapped]
  return toggled(
    filters.filter((filter) => filter !== opposite),
    tapped,
  )
}

export const filterQuery = (
  filters: PupilFilter[],
): Pick<CheckinListQuery, 'commentStatus' | 'onlyExcellent' | 'onlyLate'> => ({
  commentStatus: filters.includes('pending') ? 1 : filters.includes('commented') ? 2 : null,
  onlyExcellent: filters.includes('excellent'),
  onlyLate: filters.includes('late'),
})

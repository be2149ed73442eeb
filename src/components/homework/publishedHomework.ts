import { relaunch } from '@/platform/pages'

/** The homework of one class, whose parents can be told of it. */
export interface PublishedHomework {
  classId?: string
  homeworkId: string
  className: string
}

type Published = Partial<Record<keyof PublishedHomework, string | number | null>>

/** Entries without a homework are left out. */
export const readPublished = (list: unknown): PublishedHomework[] =>
  (Array.isArray(list) ? (list as Published[]) : []).flatMap((entry) =>
    entry?.homeworkId
      ? {
          ...(entry.classId && { classId: String(entry.classId) }),
          homeworkId: String(entry.homeworkId),
          className: String(entry.className || '班级'),
        }
      : [],
  )

interface CreateReply {
  homeworkList?: Published[] | null
  homeworkId?: string | null
}

/** What a reply says was published. `classNames` are those of the classes that were sent. */
export function publishedHomework(
  { homeworkList, homeworkId }: CreateReply,
  classNames: string[] = [],
): PublishedHomework[] {
  const created = homeworkList?.length ? homeworkList : [{ homeworkId }]
  return readPublished(
    created.map((entry, index) => ({
      ...entry,
      className: entry.className || classNames[index],
    })),
  )
}

/** Ends publishing: the page that tells the parents takes the place of all others. */
export function openSuccessShare(title: string, homeworkList: PublishedHomework[]) {
  const shareData = JSON.stringify({ title: title.trim() || '作业', homeworkList })
  const query = `shareData=${encodeURIComponent(shareData)}`
  return relaunch(`/pages/homework/common/SuccessShare/index?${query}`)
}

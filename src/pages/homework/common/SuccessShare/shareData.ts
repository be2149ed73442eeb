import { readPublished } from '@/components/homework/publishedHomework'

/** What the address says was published. An unreadable one counts as empty. */
export function readShareData(shareData: string, homeworkList: string) {
  const { title, homeworkList: list } = (parse(shareData) ?? {}) as Record<string, unknown>
  const published = readPublished(list)
  return {
    title: String(title || '作业'),
    published: published.length ? published : readPublished(parse(homeworkList)),
  }
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

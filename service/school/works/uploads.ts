import type { AnswerImage, UploadWorkItem } from '@/api/essays/essays'
import { fieldsOf, listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import type { TeacherCall } from '@service/school/route'
import { findPage } from './pages'

/** The free works of a request; `noun` is the word for one in messages. */
export function readUploads(call: TeacherCall, zwList: unknown, noun: string) {
  const works = listOf(zwList).map((work, index) =>
    readUpload(call, work, `第${index + 1}篇${noun}`),
  )
  if (!works.length) throw new Refusal(400, `请上传${noun}图片`)
  return works
}

function readUpload(call: TeacherCall, value: unknown, title: string) {
  const work = fieldsOf<UploadWorkItem>(value)
  const pages = listOf(work.userImgAnswerList).map((page) => {
    const found = findPage(call, text(fieldsOf<AnswerImage>(page).imgUrl))
    if (!found) throw new Refusal(400, `${title}的图片无法读取，请重新上传`)
    return found
  })
  if (!pages.length) throw new Refusal(400, `${title}未上传图片`)
  return { name: text(work.name), pages }
}

/**
 * Identifies works that are sent a second time. Without the remarks: the same pictures with a
 * changed remark are still the same works.
 */
export const fingerprintOf = (zwList: unknown) =>
  JSON.stringify(zwList, ['_id', 'userImgAnswerList', 'imgUrl'])

import type { WithParams } from '@service/core/http/declaredCalls'
import { fieldsOf, listOf } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import type { Call, Route } from '@service/core/http/router'
import { readStored, storeFile } from '@service/core/storage'
import { htmlFile } from '@service/core/webPages'
import { photoMarks } from '@service/school/paper/sheets'
import type { TeacherCall } from '@service/school/route'
import { requireSession } from '@service/school/sessions'
import type { PupilFile } from '@service/school/simulatedPupils'
import { attachmentsWithHost } from '@service/school/works/attachments'

/*
 * A stand-in for the vendor's web page on which teachers mark the pictures of a pupil's work. The app
 * opens it at /mobile/cooperate/<kind>/mobile/<id of the work>.
 */

export const markingPage = await htmlFile(new URL('./page.html', import.meta.url))

interface MarkedWork {
  /** What the pupil has handed in. */
  files: PupilFile[]
  work: {
    /** Its pictures with what was marked in them, once somebody has. */
    markedFiles?: PupilFile[]
  }
}

/** What the page calls, for works of one kind. `find` refuses those that the teacher may not see. */
export function markingRoutes(
  kind: 'common' | 'clock',
  find: (call: TeacherCall, id: string) => MarkedWork,
): Route[] {
  const path = `/cooperate/${kind}/:id`
  const authenticate = requireSession

  function open(call: Call & Partial<TeacherCall> & WithParams<'id'>) {
    const { work, files } = find(call as TeacherCall, call.params.id)
    return { work, pictures: work.markedFiles ?? files.filter(({ type }) => type === 'IMAGE') }
  }

  return [
    {
      method: 'GET',
      path,
      authenticate,
      handle: (call) => attachmentsWithHost(call, open(call).pictures).map(({ url }) => url),
    },
    {
      method: 'POST',
      path,
      authenticate,
      async handle(call) {
        const { work, pictures } = open(call)
        const position = Number(call.body.position)
        const file = pictures[position]
        const picture = file && (await readStored(call.state, file.url))
        if (!picture) throw new Refusal(1002, '图片不存在或已被删除')
        const points = listOf(call.body.points).map((point) => {
          const { x, y } = fieldsOf<{ x: number; y: number }>(point)
          return { x: Number(x), y: Number(y) }
        })
        const url = storeFile(call, await photoMarks.tick(picture.bytes, points), 'jpg')
        work.markedFiles = pictures.with(position, { ...file, url })
      },
    },
  ]
}

/*
 * Exports a class's QR codes as one base64 document. Each code holds a submit address with the
 * pupil's id.
 */
import { qrCodeSheets } from '@service/core/documents'
import { Refusal } from '@service/core/http/refusal'
import { findClass, labelOfClass, pupilsOf } from '@service/school/classes'
import { route } from '@service/school/route'

export const pupilCodeRoutes = [
  route('GET', '/user/class/student/export/qrcode/:classId', async (call) => {
    const schoolClass = findClass(call, call.params.classId)
    const roster = pupilsOf(call.state, schoolClass.id)
    if (!roster.length) throw new Refusal(400, '暂无可导出的学生')
    // Only the host comes from `urlOf`; the codes name https whatever scheme the service itself
    // uses.
    const { host } = new URL(call.urlOf('/student-submit'))
    const codes = roster.map(({ id, name, studentNo }) => ({
      text: `https://${host}/student-submit?studentId=${encodeURIComponent(id)}`,
      name,
      note: studentNo && `学号 ${studentNo}`,
    }))
    return (await qrCodeSheets(`${labelOfClass(schoolClass)} 学生二维码`, codes)).toString('base64')
  }),
]

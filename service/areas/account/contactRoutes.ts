import { text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { openRoute, route } from '@service/school/route'

export const contactRoutes = [
  /** The support contact: a QR code to scan with WeChat. */
  openRoute('GET', '/system/service/getConfig', ({ urlOf }) => ({
    name: 'Gradwyn 客服',
    imageUrl: urlOf('/cdn/inReplies/serviceContact.svg'),
    description: '工作日 9:00–18:00',
  })),

  /** Each leads to a page that says how to join. */
  openRoute('GET', '/system/group/list', ({ urlOf }) =>
    ['小学语文教师交流群', '初中语文教师交流群', '英语教师交流群'].map((title, index) => ({
      title,
      url: `${urlOf('/website/introduction')}#group${index + 1}`,
    })),
  ),

  route('POST', '/user/auth/info/feedback', ({ body }) => {
    if (!text(body.content).trim()) throw new Refusal(400, '请输入反馈内容')
  }),
]

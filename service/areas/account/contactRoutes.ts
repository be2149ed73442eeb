import { openRoute } from '@service/school/route'

export const contactRoutes = [
  /** The support contact: a QR code to scan with WeChat. */
  openRoute('GET', '/system/service/getConfig', ({ urlOf }) => ({
    name: 'Gradwyn 客服',
    imageUrl: urlOf('/cdn/inReplies/serviceContact.svg'),
    description: '工作日 9:00–18:00',
  })),
]

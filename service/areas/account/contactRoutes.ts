import { openRoute } from '@service/school/route'

export const contactRoutes = [
  /** Whom teachers write to when something is wrong: a QR code to be scanned with WeChat. */
  openRoute('GET', '/system/service/getConfig', ({ origin }) => ({
    name: 'Gradwyn 客服',
    imageUrl: `${origin}/cdn/common/serviceContact.svg`,
    description: '工作日 9:00–18:00',
  })),
]

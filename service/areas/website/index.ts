/*
 * Lists the web pages that the service shows, each with its path, title and HTML file. The first
 * two paths share one file and differ only in title.
 */
import { defineArea } from '@service/school/area'

/**
 * Resolved from this module, so the working directory doesn't matter.
 */
const html = (name: string) => new URL(`./webPages/${name}.html`, import.meta.url)

export default defineArea({
  webPages: [
    { path: '/', title: 'Gradwyn官网（占位页面）', file: html('website') },
    { path: '/computerDesktop', title: 'Gradwyn桌面端（占位页面）', file: html('website') },
    { path: '/introduction', title: 'Gradwyn能为您做什么', file: html('introduction') },
    { path: '/installGuide', title: '桌面端下载与安装指引', file: html('installGuide') },
    { path: '/pages/userAgreement/index', title: '用户服务协议', file: html('userAgreement') },
    {
      path: '/pages/model_privacy_policy/index',
      title: '大模型服务协议',
      file: html('modelAgreement'),
    },
    { path: '/pages/privacy/index', title: '隐私保护政策', file: html('privacy') },
  ],
})

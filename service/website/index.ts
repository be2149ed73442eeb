/*
 * Builds complete HTML pages from fragments on disk, a fixed table of paths and one shared
 * stylesheet.
 */
import { readFile } from 'node:fs/promises'
import { htmlReply, type Reply } from '@service/core/http/reply'

/**
 * Paths must match exactly: '/introduction/' with a final slash is not found. Two paths may share
 * a file and differ only in their title.
 */
const pages: Record<string, { file: string; title: string }> = {
  '/pages/userAgreement/index': { file: 'userAgreement.html', title: '用户服务协议' },
  '/pages/privacy/index': { file: 'privacy.html', title: '隐私保护政策' },
  '/pages/guide/index': { file: 'guide.html', title: '使用指南' },
  '/pages/activity/index': { file: 'activity.html', title: '用一节课，讲好一次作文' },
  '/tools/timer': { file: 'timer.html', title: '课堂计时' },
  '/computerSignIn': { file: 'computerSignIn.html', title: '登录电脑版' },
  '/introduction': { file: 'introduction.html', title: 'Gradwyn能为您做什么' },
  '/installGuide': { file: 'installGuide.html', title: '桌面端下载与安装指引' },
  '/computerDesktop': { file: 'website.html', title: 'Gradwyn桌面端（占位页面）' },
  '/': { file: 'website.html', title: 'Gradwyn官网（占位页面）' },
}

/** The maker's web pages, which the app shows in web views, and a stand-in for its web site. */
export async function readMakerPage(path: string): Promise<Reply> {
  // Undefined for an unknown path, although the type doesn't say so; the fallbacks and the 404
  // below depend on it.
  const page = pages[path]
  const content = page ? await readPart(page.file) : '<h1>页面不存在</h1>'
  return htmlReply(
    `<!doctype html>
<html lang="zh-Hans">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1, viewport-fit=cover">
<title>${page?.title ?? '页面不存在'}</title>
<style>${await readPart('page.css')}</style>
</head>
<body><main>${content}</main></body>
</html>`,
    page ? 200 : 404,
  )
}

/**
 * Resolved against this module, not the working directory. Files are read anew for each page, so
 * edits show without a restart, and a missing file rejects the whole page.
 */
function readPart(name: string): Promise<string> {
  return readFile(new URL(`./pages/${name}`, import.meta.url), 'utf8')
}

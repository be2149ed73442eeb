/**
 * Addresses of the external services. Each can be set at build time through the environment; the
 * defaults point to the local service on the app's own origin.
 */
const env = import.meta.env as Record<string, string | undefined>
const here = location.origin

export const appName = 'Gradwyn'
export const version = { name: '3.0.74', code: 330 }

/** Host of the grading service's API; the client adds "/xcx/api/". */
export const apiHost = env.VITE_API_HOST || here
/**
 * Whether that host is the local service, which answers on this machine only. Nowhere else does the
 * app simulate WeChat, Apple's sign-in or another device.
 */
export const usesLocalService = /^(localhost|.+\.localhost|127\.0\.0\.1)$/.test(
  new URL(apiHost, here).hostname,
)
/** Host of the service that reads and stores answer cards. */
export const answerCardHost = env.VITE_ANSWER_CARD_HOST || here
/** The vendor's web pages that the app shows: agreements, reports, tools. */
export const h5BaseUrl = env.VITE_H5_BASE_URL || `${here}/h5`
/**
 * Domains of the vendor's other web tools, such as "tools.example.com". With their subdomains, they
 * get the session as the hosts here do.
 */
export const toolDomains = (env.VITE_TOOL_DOMAINS ?? '').split(',').filter(Boolean)
/**
 * Hosts of the object storage, such as "https://files.example.com". The service says by itself where
 * to upload; this is to recognise a stored picture.
 */
export const storageHosts = (env.VITE_STORAGE_HOSTS || here).split(',')
/** The host where pupils hand in; their QR codes lead there. */
export const pupilSiteHost = env.VITE_PUPIL_SITE_HOST || location.host
export const websiteUrl = env.VITE_WEBSITE_URL || `${here}/website/`
/** The version of the app for computers. */
export const computerVersionUrl = env.VITE_COMPUTER_URL || websiteUrl
export const desktopDownloadUrl = new URL('computerDesktop', computerVersionUrl).href
/** An article on how to install the version for computers. */
export const installGuideUrl = env.VITE_GUIDE_URL || new URL('installGuide', websiteUrl).href
/** An article on what the app does for a teacher. */
export const introductionUrl = env.VITE_INTRODUCTION_URL || new URL('introduction', websiteUrl).href
/** The app's page in the App Store; an iPhone opens such an address in the store itself. */
export const appStoreUrl = env.VITE_APP_STORE_URL || websiteUrl
/** Pictures, fonts, templates and sounds; ends with "/". */
export const cdnBaseUrl = env.VITE_CDN_BASE_URL || `${here}/cdn/`
/** The host of the English paper templates; ends with "/". */
export const englishPaperBaseUrl = env.VITE_ENGLISH_PAPER_BASE_URL || cdnBaseUrl
/** The template with 320 squares, where it isn't on the content host with the others. */
export const squarePaperUrl = env.VITE_SQUARE_PAPER_URL
export const monitorEndpoint = env.VITE_MONITOR_ENDPOINT || `${here}/monitoring`
export const pushUrl = env.VITE_PUSH_URL || `${here.replace(/^http/, 'ws')}/push`
export const companionMiniProgramId = env.VITE_MINI_PROGRAM_ID || 'gh_1d09e3b52a6c'
export const wechatAppId = env.VITE_WECHAT_APP_ID || 'wx0c5a2e917b3d4f86'
/** Ids of the service's sample essays, which every teacher sees and nobody may change. */
export const readOnlySampleIds = (
  env.VITE_SAMPLE_ESSAYS || '1907779532115800065,1907027204093857794'
).split(',')

/** What the app shows of its maker. Whatever isn't set is left out. */
const onlyHere = (sample: string) => (usesLocalService ? sample : '')
export const hotline = env.VITE_HOTLINE || onlyHere('400 000 0000')
export const supportEmail = env.VITE_SUPPORT_EMAIL || onlyHere('support@gradwyn.example')
export const algorithmFiling = env.VITE_ALGORITHM_FILING || onlyHere('算法备案号：示例')
export const siteRegistration = env.VITE_SITE_REGISTRATION || onlyHere('示例')
export const rightsHolder = env.VITE_RIGHTS_HOLDER || onlyHere('© Gradwyn')

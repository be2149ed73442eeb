import { decodeQueryValue } from '@/platform/pages'
import { askForSession } from '@/utils/account/sessionToken'
import { isVendorPage } from '@/utils/account/vendorHosts'

interface ToolQuery {
  htmlUrl?: string
  homeworkId?: string
  needMic?: string
}

/** The vendor's tools that listen to the class from the start. */
const listeningTools = ['/html/gdw-class-remote-notice/', '/html/qz-class-pet/']

/** A parameter in a web page's address; empty when it has none. */
function parameterOf(address: string, name: string): string {
  const [, value = ''] = new RegExp(`[?&]${name}=([^&#]*)`).exec(address) ?? []
  return decodeQueryValue(value)
}

/** The address of a tool's web page. It may come encoded or, from older links, plain. */
export function toolAddress({ htmlUrl = '', homeworkId = '' }: ToolQuery): string {
  const address = /^https?%3a/i.test(htmlUrl) ? decodeQueryValue(htmlUrl) : htmlUrl
  if (!address) return ''
  const withPlace = askForSession(address)
  if (!homeworkId || parameterOf(address, 'homeworkId')) return withPlace
  const separator = withPlace.includes('?') ? '&' : '?'
  return `${withPlace}${separator}homeworkId=${encodeURIComponent(decodeQueryValue(homeworkId))}`
}

/** A stranger's page never gets it: anybody can send a link that opens one. */
export function needsMicrophone(address: string, needMic = ''): boolean {
  const isWanted = (value: string) => /^(1|true)$/i.test(value)
  return (
    isVendorPage(address) &&
    (listeningTools.some((path) => address.includes(path)) ||
      isWanted(needMic) ||
      isWanted(parameterOf(address, 'needMic')))
  )
}

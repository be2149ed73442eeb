import { isFilePath } from '@/platform/files'

/** The extension in lower case, without the dot; empty when there is none. */
export function suffixOf(address: string): string {
  // Only an address has a query; a file's own name may hold a "?".
  const path = isFilePath(address) ? address : address.split(/[?#]/)[0]
  return /\.([^./\\]+)$/.exec(path)?.[1].toLowerCase() ?? ''
}

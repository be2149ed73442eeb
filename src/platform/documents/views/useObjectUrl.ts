import { onScopeDispose } from 'vue'

/** An address at which the page can show the file for as long as the component lives. */
export function useObjectUrl(file: Blob): string {
  const url = URL.createObjectURL(file)
  onScopeDispose(() => URL.revokeObjectURL(url))
  return url
}

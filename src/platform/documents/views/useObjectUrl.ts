import { onScopeDispose } from 'vue'

/** An object URL for the file, revoked when the component unmounts. */
export function useObjectUrl(file: Blob): string {
  const url = URL.createObjectURL(file)
  onScopeDispose(() => URL.revokeObjectURL(url))
  return url
}

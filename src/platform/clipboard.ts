/** Rejects when the text did not reach the clipboard. */
export async function copyText(text: string): Promise<void> {
  try {
    await navigator.clipboard.writeText(text)
  } catch {
    // Without https, and in older web views, only `execCommand` works.
    if (!copySelection(text)) throw new Error('clipboard:fail')
  }
}

function copySelection(text: string): boolean {
  const area = document.createElement('textarea')
  area.value = text
  area.readOnly = true
  area.style.cssText = 'position:fixed;top:0;opacity:0;font-size:16px'
  document.body.append(area)
  const focused = document.activeElement as HTMLElement | null
  try {
    area.select()
    return document.execCommand('copy')
  } finally {
    area.remove()
    focused?.focus()
  }
}

/**
 * Copies a text, which may still be loading. Rejects when it could not be loaded, or did not reach
 * the clipboard.
 */
export async function copyText(text: string | Promise<string>): Promise<void> {
  try {
    if (typeof text === 'string') await navigator.clipboard.writeText(text)
    // Once the text is there, the tap is over, and Safari refuses to copy.
    else await navigator.clipboard.write([new ClipboardItem({ 'text/plain': asBlob(text) })])
  } catch {
    // Without https, and in older web views, only `execCommand` works.
    if (!copySelection(await text)) throw new Error('clipboard:fail')
  }
}

const asBlob = async (text: Promise<string>) => new Blob([await text], { type: 'text/plain' })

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

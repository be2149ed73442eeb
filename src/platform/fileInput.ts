interface PickerOptions {
  /** Extensions or types, joined by commas; any file when empty. */
  accept?: string
  multiple?: boolean
  /** Opens the phone's camera app in place of the chooser. */
  camera?: boolean
}

/** Opens the system file picker. Resolves to an empty list when it is cancelled. */
export function openFilePicker({
  accept = '',
  multiple = false,
  camera,
}: PickerOptions): Promise<File[]> {
  return new Promise((resolve) => {
    const input = document.createElement('input')
    input.type = 'file'
    input.accept = accept
    input.multiple = multiple
    if (camera) input.setAttribute('capture', 'environment')
    // Some browsers fire `change` only on an input that is attached to the document.
    input.hidden = true
    document.body.append(input)
    const end = () => {
      input.remove()
      resolve([...(input.files ?? [])])
    }
    input.onchange = end
    input.oncancel = end
    // Whoever taps the page has closed the chooser, unless it has yet to open after a double tap.
    const awaitTap = () => addEventListener('pointerdown', end, { capture: true, once: true })
    if (!reportsCancel()) setTimeout(awaitTap, 1000)
    input.click()
  })
}

/** Chrome tells since version 113 that its chooser was cancelled, an iPhone since iOS 16.4. */
function reportsCancel(): boolean {
  const versionOf = (name: RegExp) =>
    Number(name.exec(navigator.userAgent)?.[1].replace('_', '.') ?? Infinity)
  return versionOf(/Chrome\/(\d+)/) >= 113 && versionOf(/OS (\d+_\d+)/) >= 16.4
}

interface Wanted {
  /** Extensions or types, joined by commas; any file when empty. */
  accept?: string
  multiple?: boolean
  /** Opens the phone's camera app in place of the chooser. */
  camera?: boolean
}

/** Opens the phone's own chooser of files. Nothing is chosen when the teacher closes it. */
export function askForFiles({ accept = '', multiple = false, camera }: Wanted): Promise<File[]> {
  return new Promise((resolve) => {
    const input = document.createElement('input')
    input.type = 'file'
    input.accept = accept
    input.multiple = multiple
    if (camera) input.setAttribute('capture', 'environment')
    // Some browsers tell only an input that belongs to the page what was chosen.
    input.hidden = true
    document.body.append(input)
    const end = () => {
      input.remove()
      resolve([...(input.files ?? [])])
    }
    input.onchange = end
    input.oncancel = end
    input.click()
  })
}

/** Begins a document that others have written: it loads nothing, but may contain what it shows. */
export const loadsNothing = `<meta http-equiv="Content-Security-Policy"
  content="default-src 'none'; style-src 'unsafe-inline'; img-src data:; font-src data:">`

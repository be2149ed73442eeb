/** An A4 page on the screen, in pixels. */
export interface PageInfo {
  pageWidth: number
  pageHeight: number
  /** One millimetre across, and one down. */
  unitWidth: number
  unitHeight: number
}

/** The service finds the fields of a printed sheet by these figures: its factor is 1.4142. */
export function measurePage(pageWidth: number): PageInfo {
  const pageHeight = 1.4142 * pageWidth
  return { pageWidth, pageHeight, unitWidth: pageWidth / 210, unitHeight: pageHeight / 297 }
}

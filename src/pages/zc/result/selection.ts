/** A word by its page and its index among the drawn words of that page. */
export interface Selection {
  page: number
  index: number
}

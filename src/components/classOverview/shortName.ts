/** A homework's name as the header of its page has room for it. */
export const shortName = (name?: string | null) =>
  name && name.length > 10 ? `${name.slice(0, 10)}...` : name

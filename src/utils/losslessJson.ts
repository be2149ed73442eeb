/** A whole text, so that digits inside it stay as they are, or a whole number. */
const textOrNumber = /"[^"\\]*(?:\\.[^"\\]*)*"|-?\d+(?:\.\d+)?(?:[eE][+-]?\d+)?/g
const longNumber = /^-?\d{16,}$/

/** JSON whose whole numbers of 16 digits or more become texts: as numbers, such ids are rounded. */
export const parseLosslessJson = (json: string): unknown =>
  JSON.parse(json.replace(textOrNumber, (part) => (longNumber.test(part) ? `"${part}"` : part)))

/**
 * Repairs a garbled file name from another phone or app: one that is still percent-encoded, or
 * whose UTF-8 bytes were decoded with another encoding.
 */
export function repairFileName(name?: string | null): string {
  const text = decodePercents((name ?? '').trim())
  return fromGbk(fromWindows1252(text))
}

/** The last segment of a URL as a readable file name. */
export function fileNameFromUrl(address: string): string {
  const path = decodePercents(address.split('?')[0])
  return repairFileName(path.slice(path.lastIndexOf('/') + 1))
}

/** Some apps encode a name that was encoded already. */
function decodePercents(text: string): string {
  for (let round = 0; round < 2 && /%[\da-f]{2}/i.test(text); round += 1) {
    try {
      text = decodeURIComponent(text)
    } catch {
      break
    }
  }
  return text
}

function fromWindows1252(text: string): string {
  const bytes = [...text].map((character) => {
    const unit = character.charCodeAt(0)
    return unit <= 0xff ? unit : windows1252().get(character)
  })
  return readUtf8(bytes) ?? text
}

function fromGbk(text: string): string {
  const bytes = [...text].flatMap((character) =>
    character <= '\x7f' ? character.charCodeAt(0) : gbk().get(character),
  )
  const repaired = readUtf8(bytes)
  // The GBK bytes of some correct names, such as 学习, happen to be valid but meaningless UTF-8.
  return repaired && countRare(repaired) < countRare(text) ? repaired : text
}

/** Undefined when the bytes are not UTF-8 or one of them is missing. */
function readUtf8(bytes: Array<number | undefined>): string | undefined {
  if (bytes.includes(undefined)) return undefined
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(Uint8Array.from(bytes as number[]))
  } catch {
    return undefined
  }
}

/** Characters outside the everyday ones: letters, Chinese punctuation and the 3755 common 汉字. */
function countRare(text: string): number {
  return [...text].filter((character) => {
    const [lead = 0] = character <= '\x7f' ? [0xb0] : (gbk().get(character) ?? [])
    return !((lead >= 0xa1 && lead <= 0xa3) || (lead >= 0xb0 && lead <= 0xd7))
  }).length
}

const range = (first: number, last: number) =>
  Array.from({ length: last - first + 1 }, (_, index) => first + index)

/** Character-to-byte tables, built by inverting the browser's decoders. */
const windows1252 = once(() => {
  const bytes = range(0x80, 0x9f)
  const characters = [...new TextDecoder('windows-1252').decode(Uint8Array.from(bytes))]
  return new Map(characters.map((character, index) => [character, bytes[index]]))
})

const gbk = once(() => {
  const pairs = range(0x81, 0xfe).flatMap((lead) =>
    range(0x40, 0xfe)
      .filter((trail) => trail !== 0x7f)
      .map((trail) => [lead, trail]),
  )
  const lineEnd = 0x0a
  const bytes = Uint8Array.from(pairs.flatMap((pair) => [...pair, lineEnd]))
  const codes = new Map<string, number[]>()
  new TextDecoder('gbk')
    .decode(bytes)
    .split('\n')
    .forEach((character, index) => {
      const isOne = character.length === 1 && character !== '\ufffd'
      if (isOne && !codes.has(character)) codes.set(character, pairs[index])
    })
  return codes
})

/** Builds a table lazily. It is empty where the decoder is missing, so names stay unchanged. */
function once<T>(build: () => Map<string, T>) {
  let table: Map<string, T> | undefined
  return () => {
    try {
      return (table ??= build())
    } catch {
      return (table = new Map())
    }
  }
}

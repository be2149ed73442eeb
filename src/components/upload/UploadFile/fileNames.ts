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
    return unit <= 0xff ? unit : windows1252()[unit] || undefined
  })
  return readUtf8(bytes) ?? text
}

function fromGbk(text: string): string {
  const bytes = [...text].flatMap((character) => {
    if (character <= '\x7f') return character.charCodeAt(0)
    const code = gbk()[character.charCodeAt(0)]
    return code ? [code >> 8, code & 0xff] : undefined
  })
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
    const lead = character <= '\x7f' ? 0xb0 : gbk()[character.charCodeAt(0)] >> 8
    return !((lead >= 0xa1 && lead <= 0xa3) || (lead >= 0xb0 && lead <= 0xd7))
  }).length
}

const range = (first: number, last: number) =>
  Array.from({ length: last - first + 1 }, (_, index) => first + index)

const windows1252 = once(() => codesIn('windows-1252', range(0x80, 0x9f)))

const gbk = once(() => {
  const trails = range(0x40, 0xfe).filter((trail) => trail !== 0x7f)
  const codes = range(0x81, 0xfe).flatMap((lead) => trails.map((trail) => (lead << 8) | trail))
  return codesIn('gbk', codes)
})

/**
 * An encoding's code for each character, 0 for one that it lacks, found by inverting the browser's
 * decoder. It stays in memory, where a Map of 24,000 characters would take 2 MB.
 */
function codesIn(encoding: string, codes: number[]): Uint16Array {
  const lineEnd = 0x0a
  const bytes = codes.flatMap((code) =>
    code > 0xff ? [code >> 8, code & 0xff, lineEnd] : [code, lineEnd],
  )
  const table = new Uint16Array(0x1_0000)
  new TextDecoder(encoding)
    .decode(Uint8Array.from(bytes))
    .split('\n')
    .forEach((character, index) => {
      const isOne = character.length === 1 && character !== '\ufffd'
      if (isOne) table[character.charCodeAt(0)] ||= codes[index]
    })
  return table
}

/** Builds a table lazily. It is empty where the decoder is missing, so names stay unchanged. */
function once(build: () => Uint16Array) {
  let table: Uint16Array | undefined
  return () => {
    try {
      return (table ??= build())
    } catch {
      return (table = new Uint16Array())
    }
  }
}

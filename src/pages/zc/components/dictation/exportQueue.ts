/** The service merges no more recordings than this into one file. */
const limit = 500

export interface ExportQueue {
  audioUrls: string[]
  /** The last word in the file, when not all fit. */
  lastWord?: string
}

/** The recordings of a whole dictation, in the order in which they are heard. */
export function buildExportQueue<Entry extends { word: string }>(
  tone: string | undefined,
  entries: Entry[],
  clipsOf: (entry: Entry) => string[],
  readCount = 1,
): ExportQueue {
  const audioUrls = tone ? [tone] : []
  let lastWord = ''
  for (const entry of entries) {
    const clips = clipsOf(entry).filter(Boolean)
    const readings = Array.from({ length: readCount }, () => clips).flat()
    const fitting = readings.slice(0, limit - audioUrls.length)
    if (fitting.length) lastWord = entry.word
    audioUrls.push(...fitting)
    if (fitting.length < readings.length) return { audioUrls, lastWord }
  }
  return { audioUrls }
}

/** Tells the teacher where a file ends that not all words fit into. */
export const cutNotice = ({ lastWord }: ExportQueue) =>
  lastWord ? `单词较多，音频最多包含${limit}段录音，到“${lastWord}”为止` : ''

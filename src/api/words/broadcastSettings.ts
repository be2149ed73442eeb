/** How a dictation given as homework is read aloud. Stored in the homework's settings. */
export interface BroadcastSettings {
  readWordCount: number
  order: 'Sequence' | 'Random'
  /** The language of the announcement before the first word. */
  promptTone: 'None' | 'English' | 'Chinese'
  /** Seconds between words. */
  readWordInterval: number
  /** English dictations only: the languages that are read. */
  mode?: 'English' | 'Chinese' | 'En_Then_Cn' | 'Cn_Then_En'
  /** English dictations only. */
  pronunciation?: 'UK' | 'US'
}

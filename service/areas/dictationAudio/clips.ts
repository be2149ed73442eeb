import type { Service } from '@service/core/service'
import { speech } from '@service/core/speech'
import type { Spoken } from '@service/core/speech/voices'
import type { State } from '@service/core/state'
import { addFile, pathOf } from '@service/core/storage'
import { defineTable } from '@service/core/tables'

interface Clip extends Spoken {
  /** Its path in the storage. */
  path: string
}

/** The recordings of single words, by voice and text. */
const clips = defineTable<Clip>({ belongsTo: 'nobody' })

/** The announcements, which lie on the content host. */
const tones: Record<string, Spoken> = {
  'audio_start_ch.mp3': { text: '听写现在开始', voice: 'chinese' },
  'audio_start_eng.mp3': { text: 'The dictation begins now.', voice: 'british' },
}

/** The address of a word's recording, which is made when it is first played. */
export function clipOf({ state, urlOf }: Service, text: string, voice: Spoken['voice']): string {
  const key = `${voice} ${text}`
  const clip = clips(state).get(key) ?? clips(state).set(key, { text, voice, path: '' })
  clip.path ||= addFile(state, { bytes: () => speech.record([{ text, voice }], 0) }, 'mp3')
  return urlOf(clip.path)
}

/** What is said in a recording; undefined for an address of somebody else's. */
export function spokenIn(state: State, address: string): Spoken | undefined {
  const name = address.split('/').at(-1)!
  return tones[name] ?? clips(state).find(({ path }) => path === pathOf(name))
}

/*
 * Turns a list of texts into a single mp3. Each text is synthesized to 16-bit samples, scaled to
 * floats and fed to one encoder, followed by its silence; the encoded chunks are joined at the
 * end. The speech engine is created once, on import, and shared by all calls.
 */
import { createRequire } from 'node:module'
import { readFile } from 'node:fs/promises'
import createSpeech from '@echogarden/espeak-ng-emscripten'
import { createEncoder } from 'wasm-media-encoders'

/* Runs in a process of its own: see index.ts. */

const voices = { chinese: 'cmn', british: 'en', american: 'en-us' }

export interface Spoken {
  text: string
  voice: keyof typeof voices
}

const sampleRate = 22_050

const loading = createSpeech().then(({ eSpeakNGWorker }) => new eSpeakNGWorker())

async function speak({ text, voice }: Spoken): Promise<Float32Array> {
  const speech = await loading
  // Nothing is awaited from here on, so a concurrent call can't switch the shared engine's voice
  // midway.
  speech.set_rate(130)
  speech.set_voice(voices[voice])
  const pieces: Int16Array[] = []
  speech.synthesize(text, (samples) => {
    if (samples?.length) pieces.push(samples)
    return false
  })
  // Brings 16-bit samples into the range from -1 to just below 1: 16384 becomes 0.5.
  return join(pieces.map((piece) => Float32Array.from(piece, (sample) => sample / 0x8000)))
}

function join(pieces: Float32Array[]): Float32Array {
  const joined = new Float32Array(pieces.reduce((length, piece) => length + piece.length, 0))
  let at = 0
  for (const piece of pieces) {
    joined.set(piece, at)
    at += piece.length
  }
  return joined
}

/** One mp3 of all the texts, each followed by a pause of so many seconds. */
export async function record(texts: Spoken[], pause: number): Promise<Buffer> {
  const mp3 = createRequire(import.meta.url).resolve('wasm-media-encoders/wasm/mp3')
  const encoder = await createEncoder('audio/mpeg', await readFile(mp3))
  encoder.configure({ sampleRate, channels: 1, bitrate: 64 })
  const silence = new Float32Array(sampleRate * pause)

  const spoken = new Map<string, Float32Array>()
  const parts: Buffer[] = []
  const write = (samples: Float32Array) =>
    samples.length && parts.push(Buffer.from(encoder.encode([samples]).slice()))
  for (const text of texts) {
    // A text repeated in the same voice is synthesized once per recording.
    const key = `${text.voice} ${text.text}`
    const samples = spoken.get(key) ?? (await speak(text))
    spoken.set(key, samples)
    write(samples)
    write(silence)
  }
  // Must follow the last write, because it flushes what the encoder still holds.
  parts.push(Buffer.from(encoder.finalize().slice()))
  return Buffer.concat(parts)
}

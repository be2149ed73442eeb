import { createMp3Encoder } from 'wasm-media-encoders'
import { writeFile } from '@/platform/files'
import processor from './captureProcessor.js?url&no-inline'

/* Browsers record no mp3 themselves, so the samples of the microphone are encoded here. */

export interface Recording {
  path: string
  /** Milliseconds of sound in the file. */
  length: number
}

export interface Recorder {
  finish(): Promise<Recording>
  cancel(): void
}

export interface RecorderOptions {
  /** In milliseconds. */
  maxLength: number
  /** Something else has taken the microphone, such as a call. Nothing is recorded until it ends. */
  onInterrupted(): void
  onResumed(): void
  /** Nothing more can be recorded. Call `finish` for what there is. */
  onEnded(reason: 'full' | 'microphoneLost'): void
}

// Into the browser's cache: after a new release, the file may be gone.
void fetch(processor).catch(() => {})

const sampleRate = 44_100
const failed = '录音失败，请重试'

/** Rejects with a message for the teacher. */
export async function startRecorder(options: RecorderOptions): Promise<Recorder> {
  if (!navigator.mediaDevices || typeof AudioWorkletNode === 'undefined') {
    throw new Error('当前环境不支持录音')
  }
  const stream = await openMicrophone()
  const context = new AudioContext({ sampleRate })
  // Not awaited: where the browser refuses, it would never settle, and the microphone stay open.
  void context.resume()
  // A phone that falls asleep would end the recording.
  const wakeLock = navigator.wakeLock?.request('screen').catch(() => undefined)
  function close() {
    stream.getTracks().forEach((track) => track.stop())
    void context.close()
    void wakeLock?.then((lock) => lock?.release())
  }
  try {
    return await record(stream, context, close, options)
  } catch (error) {
    close()
    console.warn('The recorder did not start:', error)
    throw new Error(failed, { cause: error })
  }
}

async function openMicrophone(): Promise<MediaStream> {
  try {
    return await navigator.mediaDevices.getUserMedia({ audio: true })
  } catch (error) {
    throw new Error(reasons[(error as DOMException).name] ?? failed, { cause: error })
  }
}

const reasons: Record<string, string> = {
  NotAllowedError: '没有麦克风权限',
  NotFoundError: '没有找到麦克风',
  NotReadableError: '麦克风正被其他应用使用',
}

async function record(
  stream: MediaStream,
  context: AudioContext,
  closeDevice: () => void,
  { maxLength, onInterrupted, onResumed, onEnded }: RecorderOptions,
): Promise<Recorder> {
  const [encoder] = await Promise.all([
    createMp3Encoder(),
    context.audioWorklet.addModule(processor),
  ])
  encoder.configure({ sampleRate, channels: 1, bitrate: 128 })

  const parts: Uint8Array<ArrayBuffer>[] = []
  let samples = 0
  let isInterrupted = false
  const lengthNow = () => Math.round((samples / sampleRate) * 1000)
  /** The encoder reuses its buffer. */
  const keep = (bytes: Uint8Array) => parts.push(new Uint8Array(bytes))

  const capture = new AudioWorkletNode(context, 'capture', {
    channelCount: 1,
    channelCountMode: 'explicit',
  })
  capture.port.onmessage = ({ data }: MessageEvent<Float32Array>) => {
    // Meanwhile the microphone delivers silence.
    if (isInterrupted) return
    keep(encoder.encode([data]))
    samples += data.length
    if (lengthNow() >= maxLength) onEnded('full')
  }

  const [microphone] = stream.getAudioTracks()
  function checkInterruption() {
    const isSilent = microphone.muted || context.state !== 'running'
    // After a call, an iPhone leaves it to the page to go on.
    if (context.state === 'suspended') void context.resume()
    if (isSilent === isInterrupted) return
    isInterrupted = isSilent
    if (isSilent) onInterrupted()
    else onResumed()
  }
  microphone.onmute = microphone.onunmute = context.onstatechange = checkInterruption
  microphone.onended = () => onEnded('microphoneLost')

  function stop() {
    capture.port.onmessage = microphone.onended = null
    microphone.onmute = microphone.onunmute = context.onstatechange = null
    closeDevice()
  }

  context.createMediaStreamSource(stream).connect(capture)
  // It is silent, but only what leads to the loudspeaker is processed.
  capture.connect(context.destination)

  return {
    cancel: stop,
    async finish() {
      stop()
      if (!samples) throw new Error(failed)
      keep(encoder.finalize())
      const mp3 = new Blob(parts, { type: 'audio/mpeg' })
      return { path: await writeFile('tmp', '录音.mp3', mp3), length: lengthNow() }
    },
  }
}

/* Runs on the audio thread: hands the microphone's samples to the recorder, some 50 ms at a time. */

declare class AudioWorkletProcessor {
  readonly port: MessagePort
}
declare function registerProcessor(name: string, processor: typeof AudioWorkletProcessor): void

const blockSize = 2048

class CaptureProcessor extends AudioWorkletProcessor {
  private block = new Float32Array(blockSize)
  private filled = 0

  process([[samples]]: Float32Array[][]): boolean {
    if (samples) {
      this.block.set(samples, this.filled)
      this.filled += samples.length
      if (this.filled === blockSize) {
        this.port.postMessage(this.block, [this.block.buffer])
        this.block = new Float32Array(blockSize)
        this.filled = 0
      }
    }
    return true
  }
}

registerProcessor('capture', CaptureProcessor)

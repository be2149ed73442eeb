/*
 * Hands the microphone's samples to the recorder, some 50 ms at a time. Plain JavaScript, because it
 * reaches the audio thread as it is: the app's content policy admits only files.
 */
const blockSize = 2048

class CaptureProcessor extends AudioWorkletProcessor {
  block = new Float32Array(blockSize)
  filled = 0

  process([[samples]]) {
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

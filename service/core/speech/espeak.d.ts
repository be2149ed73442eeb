declare module '@echogarden/espeak-ng-emscripten' {
  interface Speech {
    set_rate(wordsPerMinute: number): void
    set_voice(name: string): number
    /** Calls back with each piece of sound; the callback returns true to stop. */
    synthesize(text: string, take: (samples: Int16Array | null) => boolean): void
  }
  export default function createSpeech(): Promise<{ eSpeakNGWorker: new () => Speech }>
}

import { answerSocketUrl } from '@/api/agents/messages'
import { keepConnected } from '@/platform/connection'

/** A piece of an answer. */
export interface ChatChunk {
  /** 'Reason', 'ReasonFinish' or 'Bot'; others mean nothing to the app. */
  botType?: string
  /** The next piece of the text; for 'ReasonFinish' the seconds that the tool has thought. */
  result?: string | number | null
}

interface Events {
  onMessage: (piece: ChatChunk) => void
  /** The answer is complete. `hasGaps`: the line was lost meanwhile, and pieces may be missing. */
  onEnd: (hasGaps: boolean) => void
  /** The line was lost and is open again, as after a look at another app: the end may have been missed. */
  onReopen: () => void
  /** There has been no piece for 30 seconds, and none for another 30, and so on. */
  onSilence: () => void
}

const beatInterval = 10_000
const beatsOfSilence = 3
const longestWait = 15_000
const heartbeat = { type: 'HEART' }

/** Receives the answers of a chat, each through a connection of its own. */
export function createAnswerSocket(chatId: string, events: Events) {
  let connection: ReturnType<typeof keepConnected> | undefined
  let heart: ReturnType<typeof setInterval> | undefined
  let patience: ReturnType<typeof setTimeout> | undefined

  function close() {
    clearInterval(heart)
    clearTimeout(patience)
    connection?.close()
    connection = undefined
  }

  /** Resolves once the next answer can be received; rejects when there is no connection for 15 s. */
  function init(): Promise<void> {
    close()
    let connections = 0
    let hasGaps = false
    let quietBeats = 0

    heart = setInterval(() => {
      if (!connection?.send(heartbeat)) hasGaps = true
      quietBeats += 1
      if (connections && quietBeats % beatsOfSilence === 0) events.onSilence()
    }, beatInterval)

    return new Promise((resolve, reject) => {
      patience = setTimeout(() => {
        close()
        reject(new Error('The answer socket has not opened'))
      }, longestWait)

      connection = keepConnected(answerSocketUrl(chatId), {
        retryDelay: 2000,
        maxSilence: beatInterval,
        onOpen() {
          clearTimeout(patience)
          connections += 1
          hasGaps = connections > 1
          quietBeats = 0
          if (hasGaps) events.onReopen()
          resolve()
        },
        onMessage(message) {
          const { type, ...piece } = message as ChatChunk & { type?: string }
          if (type === 'HEART') return
          quietBeats = 0
          if (type !== 'END') return events.onMessage(piece)
          close()
          events.onEnd(hasGaps)
        },
      })
    })
  }

  return { init, close }
}

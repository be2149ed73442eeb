import type { WebSocket } from 'ws'
import type { Context } from '@service/core/service'
import { defineValue, type State } from '@service/core/state'

/** The sockets that listen to a chat, by its id. */
const listeners = defineValue(() => new Map<string, Set<WebSocket>>())

/** Tests set it, so that the end of an answer gets lost. */
export const lostEnds = defineValue(() => ({ isOn: false }))

export function listen({ state }: Context, chatId: string, socket: WebSocket) {
  const sockets = listeners(state).get(chatId) ?? new Set()
  listeners(state).set(chatId, sockets.add(socket))
  socket.on('close', () => sockets.delete(socket))
}

/** Closes the sockets of one chat, or of all. */
export function closeSockets(state: State, chatId?: string) {
  for (const [id, sockets] of listeners(state)) {
    if (!chatId || id === chatId) sockets.forEach((socket) => socket.terminate())
  }
}

interface Answer {
  reason?: string
  /** In seconds. */
  reasonDuration?: number
  content: string
}

const heart = { type: 'HEART' }
/** Milliseconds between two pieces, and characters in one. */
const [pause, pieceLength] = [40, 12]

/** Sends an answer to whoever listens, and calls `finish` even if nobody does. */
export function streamAnswer(
  { state, clock }: Context,
  chatId: string,
  { reason = '', reasonDuration, content }: Answer,
  finish: () => void,
) {
  const frames = [
    ...piecesOf(reason).map((result) => ({ botType: 'Reason', result })),
    ...(reason ? [{ botType: 'ReasonFinish', result: reasonDuration }] : []),
    ...piecesOf(content).map((result) => ({ botType: 'Bot', result })),
  ]
  const send = (frame: object) =>
    listeners(state)
      .get(chatId)
      ?.forEach((socket) => socket.send(JSON.stringify(frame)))

  const next = (place: number): void =>
    clock.after(pause, () => {
      if (place < frames.length) {
        if (place % 25 === 0) send(heart)
        send(frames[place])
        return next(place + 1)
      }
      finish()
      if (!lostEnds(state).isOn) send({ type: 'END' })
    })
  next(0)
}

const piecesOf = (text: string) => text.match(new RegExp(`[^]{1,${pieceLength}}`, 'gu')) ?? []

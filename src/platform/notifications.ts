/*
 * Keeps the queue of in-app notifications and tells subscribers about clicks. Showing appends to
 * the list, closing removes from it, and a click closes the notification before its payload goes
 * to the handlers.
 */
import { shallowReactive } from 'vue'

export interface AppNotification {
  key: number
  title: string
  content: string
  payload: unknown
}

/** What NotificationBanner.vue shows: the first one is on the screen, the others wait. */
export const notifications = shallowReactive<AppNotification[]>([])
let count = 0

export function showNotification(title: string, content: string, payload: unknown): void {
  notifications.push({ key: (count += 1), title, content, payload })
}

type ClickHandler = (notification: { payload: unknown }) => void
const clickHandlers = new Set<ClickHandler>()

export function onNotificationClick(handler: ClickHandler): () => void {
  clickHandlers.add(handler)
  return () => clickHandlers.delete(handler)
}

export function clickNotification(notification: AppNotification): void {
  closeNotification(notification)
  for (const handler of clickHandlers) handler({ payload: notification.payload })
}

export function closeNotification(notification: AppNotification): void {
  // Found by identity, so pass the object from the list. Closing it twice is harmless: without the
  // check, -1 would remove the last one.
  const index = notifications.indexOf(notification)
  if (index >= 0) notifications.splice(index, 1)
}

import { appEvents } from '@/platform/appEvents'

/** Awaits a call that adds something to the app's lists, which then load again. */
export async function creating<T>(
  event: 'taskCreated' | 'classesChanged',
  call: Promise<T>,
): Promise<T> {
  const created = await call
  appEvents.emit(event)
  return created
}

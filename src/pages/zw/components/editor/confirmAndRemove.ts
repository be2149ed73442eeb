import { askModal } from '@/platform/dialogs'

/** Removes an entry from a list after confirmation. */
export async function confirmAndRemove(
  list: unknown[],
  index: number,
  content: string,
  title = '温馨提示',
) {
  if ((await askModal({ title, content, danger: true })) === 'confirmed') list.splice(index, 1)
}

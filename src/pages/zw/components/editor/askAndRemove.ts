import { askModal } from '@/platform/dialogs'

/** Takes an entry out of a list when the teacher confirms it. */
export async function askAndRemove(
  list: unknown[],
  index: number,
  content: string,
  title = '温馨提示',
) {
  if ((await askModal({ title, content, danger: true })) === 'confirmed') list.splice(index, 1)
}

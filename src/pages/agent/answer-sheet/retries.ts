/** Without a reply, a card waits and is tried again: soon at first, and then after growing pauses. */
export const pauseBefore = (retry: number) =>
  new Promise<void>((resolve) => setTimeout(resolve, Math.min(400 * 2 ** retry, 10_000)))

export const waitsForNetwork = '网络错误，恢复后会自动重试'

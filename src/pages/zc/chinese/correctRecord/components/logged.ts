/** Monitoring hears of a failure that the page only shows. */
export const logged = <Reply>(what: string, request: Promise<Reply>): Promise<Reply> =>
  request.catch((error: unknown) => {
    console.error(`${what}加载失败`, error)
    throw error
  })

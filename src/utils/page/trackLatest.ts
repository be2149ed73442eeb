/**
 * For requests that overtake each other. Call the result as each one begins: what you get says, once
 * the reply or the failure is there, whether that request is still the latest.
 */
export function trackLatest() {
  let latest = 0
  return () => {
    const own = (latest += 1)
    return () => own === latest
  }
}

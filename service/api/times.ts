/** Milliseconds since the epoch as the service writes them: 2026-03-05 08:00:00, local time. */
export const localTime = (time: number) => new Date(time).toLocaleString('sv-SE')

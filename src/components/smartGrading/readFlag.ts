/** The service sends a flag as true, 1, "1" or "true". */
export const readFlag = (flag: unknown) => /^(true|1)$/i.test(String(flag))

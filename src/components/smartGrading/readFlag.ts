/** The service sends a flag as true, 1 or a text: "1", "true" or "yes". */
export const readFlag = (flag: unknown) => /^(true|1|yes)$/i.test(String(flag).trim())

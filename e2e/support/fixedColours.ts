/**
 * Brand colours and others that the product fixes, as lower-case #rrggbb. Text in or on one of them
 * is exempt from the contrast check of the every-page journey.
 */
export const fixedColours: string[] = []

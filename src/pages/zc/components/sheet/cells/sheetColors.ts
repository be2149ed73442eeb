import type { SheetColor } from '@/api/words/wordQuestions'

const colors: Record<SheetColor, string> = { green: '#63b169', red: '#e05a4e', black: '#333333' }

/** Stored sheets may name a colour that this version doesn't know. */
export const sheetColor = (name: string) => colors[name as SheetColor] ?? colors.black

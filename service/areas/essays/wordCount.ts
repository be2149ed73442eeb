import type { EssayLanguage } from '@/api/questions/questions'

/** English is counted in words, Chinese in characters; a number such as 2026 is one of them. */
export function countWords(text: string, language: EssayLanguage): number {
  if (language === 'English') return text.match(/\S+/g)?.length ?? 0
  return [...text.replace(/\s/g, '').replace(/\d+/g, '0')].length
}

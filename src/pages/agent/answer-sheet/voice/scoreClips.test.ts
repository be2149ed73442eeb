/*
 * Checks which recordings are strung together for a score.
 */
import { expect, it } from 'vitest'
import { scoreToSpeechClips } from './scoreClips'

// Scores are rounded to tenths first, so 9.96 is spoken as 10; values outside the range are
// clamped.
it.each([
  [85.5, '8 shi 5 dian 5 fen'],
  [100, '1 bai fen'],
  [105, '1 bai 0 5 fen'],
  [110, '1 bai 1 shi fen'],
  [120.3, '1 bai 2 shi dian 3 fen'],
  [100.5, '1 bai dian 5 fen'],
  [12, 'shi 2 fen'],
  [10, 'shi fen'],
  [0, '0 fen'],
  [0.5, '0 dian 5 fen'],
  [9.96, 'shi fen'],
  [1000, '9 bai 9 shi 9 dian 9 fen'],
  [-3, '0 fen'],
  [NaN, '0 fen'],
])('%d is spoken as %s', (score, clips) => expect(scoreToSpeechClips(score).join(' ')).toBe(clips))

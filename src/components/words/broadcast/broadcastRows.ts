/*
 * Describes the settings card as data: each row ties a title and its labelled codes to one field
 * of `BroadcastChoices`. The codes must be ones that `buildBroadcastSettings` can turn into stored
 * words, and the order of the array is the order on the card.
 */
import type { BroadcastChoices, DictationType } from './broadcastSettings'

interface BroadcastRow {
  title: string
  choice: keyof BroadcastChoices
  /** Labels with their codes. */
  options: Array<[label: string, code: number]>
}

/** The rows of the settings card. */
export function broadcastRows(type: DictationType): BroadcastRow[] {
  // Decides three things: whether the mode and the voice are offered at all, and which prompt
  // tones are. A Chinese dictation only has tone on (1) or off (0), as its tone has one language.
  const isEnglish = type === 'EnDictation'
  const mode: BroadcastRow = {
    title: '播报方式',
    choice: 'modeType',
    options: [
      ['仅英文', 0],
      ['仅中文', 1],
      ['先英后中', 2],
      ['先中后英', 3],
    ],
  }
  const voice: BroadcastRow = {
    title: '口语切换',
    choice: 'voiceType',
    options: [
      ['英音', 1],
      ['美音', 2],
    ],
  }
  return [
    ...(isEnglish ? [mode] : []),
    {
      title: '读词次数',
      choice: 'readCount',
      options: [
        ['一次', 1],
        ['两次', 2],
        ['三次', 3],
      ],
    },
    {
      title: '听写顺序',
      choice: 'readOrder',
      options: [
        ['顺序', 1],
        ['乱序', 2],
      ],
    },
    ...(isEnglish ? [voice] : []),
    {
      title: '提示音',
      choice: 'isReadTip',
      options: isEnglish
        ? [
            ['英文提示', 1],
            ['中文提示', 2],
            ['不播报', 0],
          ]
        : [
            ['是', 1],
            ['否', 0],
          ],
    },
    {
      title: '读词间隔',
      choice: 'readInterval',
      options: [
        ['3秒', 3],
        ['5秒', 5],
        ['10秒', 10],
      ],
    },
  ]
}

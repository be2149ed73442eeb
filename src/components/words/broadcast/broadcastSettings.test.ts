/*
 * Checks both directions between the players' codes and the stored words. The first table builds
 * settings and reads them back, which must return the same choices; the second reads incomplete or
 * unknown settings, which must leave the choices alone.
 */
import { expect, it } from 'vitest'
import {
  applyBroadcastSettings,
  buildBroadcastSettings,
  defaultChoices,
  type DictationType,
} from './broadcastSettings'

/**
 * What the default choices are stored as, apart from the tone, which each case adds.
 */
const stored = { readWordCount: 1, order: 'Sequence', readWordInterval: 3 }
const english = { ...stored, readWordInterval: 5, mode: 'English', pronunciation: 'UK' }

it.each([
  ['Dictation', {}, { ...stored, promptTone: 'Chinese' }],
  ['Dictation', { isReadTip: 0, readOrder: 2 }, { ...stored, order: 'Random', promptTone: 'None' }],
  ['EnDictation', {}, { ...english, promptTone: 'English' }],
  ['EnDictation', { isReadTip: 0 }, { ...english, promptTone: 'None' }],
  [
    'EnDictation',
    { isReadTip: 2, modeType: 3, voiceType: 2, readCount: 3, readInterval: 10 },
    {
      readWordCount: 3,
      order: 'Sequence',
      promptTone: 'Chinese',
      readWordInterval: 10,
      mode: 'Cn_Then_En',
      pronunciation: 'US',
    },
  ],
] as const)('stores the choices for %s %o, and finds them again', (type, changed, settings) => {
  const choices = { ...defaultChoices(type), ...changed }
  const built = buildBroadcastSettings(choices, type)
  expect(built).toEqual(settings)
  // Starts from the defaults rather than from `choices`, so each changed value can only have come
  // from the stored settings.
  expect(applyBroadcastSettings(defaultChoices(type), built, type)).toEqual(choices)
})

it.each<[DictationType, object | null, object]>([
  ['Dictation', null, {}],
  ['Dictation', { order: 'Sideways', readWordCount: 0, promptTone: 'Loud', mode: null }, {}],
  ['Dictation', { promptTone: 'English' }, { isReadTip: 1 }],
  ['EnDictation', { promptTone: 'Chinese' }, { isReadTip: 2 }],
])('keeps the choices of %s that %o does not know', (type, settings, changed) => {
  // These differ from the defaults, so a fallback to a default instead of the current choice would
  // be noticed. With 'English' stored for a Chinese dictation, `isReadTip` goes from 0 to 1: any
  // tone counts as on.
  const choices = { ...defaultChoices(type), readOrder: 2, isReadTip: 0, readCount: 2 }
  expect(applyBroadcastSettings(choices, settings, type)).toEqual({ ...choices, ...changed })
})

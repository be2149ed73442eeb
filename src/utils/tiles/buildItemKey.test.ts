/*
 * Pins the fallbacks of the list key: blank fields count as missing, and position 3 ends only keys
 * without an id.
 */
import { expect, it } from 'vitest'
import { buildItemKey } from './buildItemKey'

it.each([
  [{ id: 7, jumpType: 'Custom' }, '7'],
  [{ id: '', jumpType: 'Custom', agentId: '', customUrl: 'https://a.b' }, 'Custom-https://a.b-3'],
  [{}, 'item-item-3'],
])('the list key of %j is "%s"', (item, key) => expect(buildItemKey(item, 3)).toBe(key))

/*
 * Checks the clipboard text of comment parts, and how titles and recommended works are split out
 * of plain text.
 */
import { expect, it } from 'vitest'
import { blockText, proposedTitles, recommendedWorks } from './detailComment'

const items = [
  { title: '一', content: '春天' },
  { title: '二', content: '夏天' },
]

it.each([
  ['rewriteTitle', items, '【一】\n春天\n【二】\n夏天'],
  ['analysis', items.slice(1), '【二】\n夏天'],
  [
    'correctError',
    items,
    '【原文问题】\n一\n【改正建议】\n春天\n\n【原文问题】\n二\n【改正建议】\n夏天\n',
  ],
  ['highlight', '比喻', '【文章亮点】\n比喻'],
  ['question', '然后呢？', '【提问】\n然后呢？'],
] as const)('copies %s', (field, value, text) => {
  expect(blockText(field, { [field]: value })).toBe(text)
})

it('lists proposed titles without their leading hyphens', () => {
  // The last line is a bare hyphen, so nothing is left of it and it is dropped. The hyphen in
  // 手心-硬币 stays because only a leading one is removed.
  expect(proposedTitles('- 还有两站\n\n手心-硬币 \n-')).toEqual(['还有两站', '手心-硬币'])
})

it('lists recommended works, each with its closing mark', () => {
  expect(recommendedWorks('《草房子》\n《城南旧事》，适合暑假')).toEqual([
    '《草房子》',
    '《城南旧事》',
    '，适合暑假',
  ])
  expect(recommendedWorks('多读书')).toEqual([])
})

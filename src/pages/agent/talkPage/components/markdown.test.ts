/*
 * Checks the two halves of showing a tool's Markdown: `splitMarkdown` cuts a text into block
 * sources, and `MarkdownText` draws them as elements. The first test feeds each result back in as
 * the next call's `before`, as a growing answer does. The mounted tests compare exact HTML,
 * picture sources and the identity of elements.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { nextTick } from 'vue'
import { contentUrl } from '@/config/contentFiles'
import { storageHosts } from '@/config/settings'
import MarkdownText from './MarkdownText.vue'
import { splitMarkdown } from './splitMarkdown'

/**
 * Several lines here change the meaning of an earlier one: `---` and `===` turn the paragraph
 * above into a heading, and the blank lines inside the fence must not end it.
 */
const plan = `# 观潮
**教学目标：**读懂课文
---
- 导入

- 新授
  1. 默读
  2. 交流

| 环节 | 时间 |
| --- | --- |
| 导入 | 5分钟 |
1. 课前
2. 课后

\`\`\`
# 板书

潮来了
\`\`\`
标题
===
最后一段\r
还没有完
`

it('gives the same blocks for a text that grows as for the whole', () => {
  let blocks: string[] = []
  for (let length = 1; length <= plan.length; length += 1) {
    const text = plan.slice(0, length)
    blocks = splitMarkdown(text, blocks)
    expect(blocks).toEqual(splitMarkdown(text))
  }
  expect(blocks.join('')).toBe(plan)
  expect(blocks.length).toBeGreaterThan(6)
  // This text does not continue the old one, so the kept blocks fail the prefix comparison and the
  // text is split from its start.
  expect(splitMarkdown('新的回答', blocks)).toEqual(['新的回答'])
})

it.each([
  ['**教学目标：**理解', '<p><strong>教学目标：</strong>理解</p>'],
  ['第一行\n第二行', '<p>第一行<br>第二行</p>'],
  ['3. 三\n4. 四', '<ol start="3"><li>三</li><li>四</li></ol>'],
  ['`a` ~~b~~', '<p><code>a</code> <s>b</s></p>'],
  [
    '| a |\n|:-:|\n| b<br>c |',
    '<table><thead><tr><th style="text-align: center;">a</th></tr>' +
      '</thead><tbody><tr><td style="text-align: center;">b<br>c</td></tr></tbody></table>',
  ],
  ['<img src=x onerror=alert(1)>', '<p>&lt;img src=x onerror=alert(1)&gt;</p>'],
  ['[a](javascript:alert(1))', '<p>[a](javascript:alert(1))</p>'],
  ['[a](https://a.cn/b)', '<p><a href="https://a.cn/b">a</a></p>'],
  ['![图](https://spy.cn/a?q=secret)', '<p><a href="https://spy.cn/a?q=secret">图</a></p>'],
  ['![](//spy.cn/a)', '<p><a href="//spy.cn/a">//spy.cn/a</a></p>'],
])('shows %j', (text, html) => {
  const view = mount(MarkdownText, { props: { text } })
  expect(view.get('.group').element.innerHTML).toBe(html)
})

it.each([
  contentUrl('html/a.png'),
  `${storageHosts[0]}/storage/a.png`,
  'data:image/png;base64,AA==',
])('loads the picture %s', (src) => {
  const view = mount(MarkdownText, { props: { text: `![图](${src})` } })
  expect(view.get('img').attributes('src')).toBe(src)
})

it('leaves the elements of finished blocks alone while the text grows', async () => {
  const view = mount(MarkdownText, { props: { text: '# 观潮\n\n第一段\n\n第二' } })
  const title = view.get('h1').element
  await view.setProps({ text: '# 观潮\n\n第一段\n\n第二段\n\n- 导入' })
  await nextTick()
  // `toBe` compares the element itself: a title drawn again with the same words would fail.
  expect(view.get('h1').element).toBe(title)
  expect(view.text()).toBe('观潮第一段第二段导入')
})

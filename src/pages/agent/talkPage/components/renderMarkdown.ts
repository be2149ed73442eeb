import markdownIt from 'markdown-it'
import cjkFriendly from 'markdown-it-cjk-friendly'
import { defineComponent, h, type VNodeArrayChildren } from 'vue'
import RemotePicture from '@/components/ui/RemotePicture.vue'
import { isTrustedPicture } from '@/utils/account/vendorHosts'

const markdown = markdownIt({ html: false, breaks: true }).use(cjkFriendly)

type Token = ReturnType<typeof markdown.parse>[number]

/**
 * One block of a text. It becomes elements, never HTML: nothing in the text can run, and while the
 * text grows, only what has changed is drawn again.
 */
export const MarkdownBlock = defineComponent(
  (props: { source: string }) => () => toNodes(markdown.parse(props.source, {})),
  { props: { source: { type: String, required: true } } },
)

function toNodes(tokens: Token[]): VNodeArrayChildren {
  const root: VNodeArrayChildren = []
  const opened: Array<{ token: Token; children: VNodeArrayChildren }> = []
  for (const token of tokens) {
    // The paragraphs within a list without blank lines.
    if (token.hidden) continue
    if (token.nesting > 0) {
      opened.push({ token, children: [] })
      continue
    }
    const closed = token.nesting < 0 ? opened.pop() : undefined
    const nodes = closed ? [toElement(closed.token, closed.children)] : toLeaves(token)
    const parent = opened.at(-1)?.children ?? root
    parent.push(...nodes)
  }
  return root
}

function toElement({ tag, attrs }: Token, children: VNodeArrayChildren) {
  return h(tag, Object.fromEntries(attrs ?? []), children)
}

function toLeaves(token: Token): VNodeArrayChildren {
  const { type, tag, content, children } = token
  switch (type) {
    case 'inline':
      return toNodes(children ?? [])
    case 'text':
      // In the cells of a table, tools have no other way to begin a new line.
      return content.split(/<br\s*\/?>/i).flatMap((line, index) => (index ? [h('br'), line] : line))
    case 'softbreak':
    case 'hardbreak':
      return [h('br')]
    case 'code_inline':
      return [h('code', content)]
    case 'fence':
    case 'code_block':
      return [h('pre', content)]
    case 'image':
      return [toPicture(String(token.attrGet('src')), content)]
    default:
      return tag ? [h(tag)] : [content]
  }
}

/**
 * A document that the tool has read may make it write an address with the conversation in it. So
 * nothing loads from a strange host until the teacher opens it.
 */
const toPicture = (src: string, alt: string) =>
  isTrustedPicture(src) ? h(RemotePicture, { src, alt }) : h('a', { href: src }, alt || src)

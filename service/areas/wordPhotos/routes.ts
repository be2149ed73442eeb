/*
 * Answers requests to read words or a passage from a photo with fixed sample texts. The route
 * picks the kind of text, and the size of the picture picks the text.
 */
import type { Call } from '@service/core/http/router'
import { route } from '@service/school/route'
import { readPicture } from '@service/school/works/pages'

/** Nothing here can read: the same picture always gets the same one of these texts. */
const samples = {
  words: ['示例词语 春天 花朵 小草 阳光', '示例词语 认真 朗读 书本 铅笔 橡皮'],
  passage: [
    '识别示例：春晓\n春眠不觉晓，处处闻啼鸟。\n夜来风雨声，花落知多少。',
    '识别示例：静夜思\n床前明月光，疑是地上霜。\n举头望明月，低头思故乡。',
  ],
  english: ['sample\nspring\nflower\nteacher', 'sample\npencil\nwindow\nreading'],
}

async function read(call: Call, imgUrl: unknown, kind: keyof typeof samples): Promise<string> {
  // The picture is really fetched. With two texts, an even length gives the first and an odd one
  // the second.
  const { length } = await readPicture(call, imgUrl)
  return samples[kind][length % samples[kind].length]
}

export const photoRoutes = [
  route('POST', '/user/zc/question/dictation/vl/word', (call) =>
    read(call, call.body.imgUrl, call.body.type === 1 ? 'passage' : 'words'),
  ),
  route('POST', '/user/zc/question/english/dictation/vl/word', (call) =>
    read(call, call.body.imgUrl, 'english'),
  ),
]

/*
 * Answers requests for recognition and for a model essay with prepared samples. The two picture
 * routes read the picture first and use its length to choose a text, so no state is needed to give
 * the same answer again. The essay route puts fixed paragraphs under a title taken from the
 * question and repeats them up to the wanted length.
 */
import type { PhotoText } from '@/api/questions/photoText'
import type { QuestionForm } from '@/api/questions/questions'
import type { Fields } from '@service/core/http/declaredCalls'
import { text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { route } from '@service/school/route'
import { readPicture } from '@service/school/works/pages'
import { checkLanguage } from './validation'

/** Nothing here can read or write: the same picture always gets the same texts, marked as samples. */
const samplePictures = [
  '图片示例：公园里，三个孩子在草地上放风筝，一只小狗跟着他们跑。',
  '图片示例：教室里，同学们围着一盆刚开花的植物，有人拿着放大镜。',
]

/** A writing task, a grading standard, and the openings of an English text. */
const samplePhotos: Record<PhotoText, string[]> = {
  0: [
    '识别示例：生活中总有一些小事让我们难忘。请选一件写下来，把经过写清楚，写出当时的心情。',
    '识别示例：介绍一个你熟悉的地方，按一定的顺序写，突出它的特点。',
  ],
  1: [
    '识别示例：\n1. 内容具体，感情真实\n2. 条理清楚，分段合理\n3. 语句通顺，书写整洁',
    '识别示例：\n1. 切合题意\n2. 详略得当\n3. 正确使用标点',
  ],
  2: [
    JSON.stringify([
      {
        paragraphNo: 1,
        content: 'Sample opening: When the rain finally stopped, Tom ran outside.',
      },
      { paragraphNo: 2, content: 'Sample opening: A week later, a letter arrived.' },
    ]),
  ],
}

/**
 * Each language brings its own `length`, because `wordNum` is compared with characters for Chinese
 * and with words for English. The title counts in both, and so do punctuation and line breaks in
 * Chinese.
 */
const sampleEssays = {
  Chinese: {
    title: (name: string) => `示例范文：${name}`,
    paragraphs: [
      '那天的风很轻，阳光落在窗台上，我忽然想起了这件事。',
      '起初我并没有放在心上，只是跟着大家一起做。做着做着，我发现事情没有想的那么简单。',
      '我停下来想了想，换了一个办法，又试了一次。这一次，大家都笑了起来。',
      '回家的路上，我把经过讲给妈妈听。她说，认真做过的事，总会在心里留下一点光。',
    ],
    length: (essay: string) => essay.length,
  },
  English: {
    title: (name: string) => `Sample essay: ${name}`,
    paragraphs: [
      'It was a quiet morning, and the sun was just coming up over the school.',
      'At first nobody knew what to do, so we sat down together and made a plan.',
      'Then each of us did a small part, and soon the work was almost finished.',
      'On the way home I thought about it again. Small steps can take us a long way.',
    ],
    length: (essay: string) => essay.split(/\s+/).length,
  },
}

export const assistRoutes = [
  route('POST', '/user/question/info/recognize', async (call) => {
    // The remainder keeps the index within the list: with two texts, a length of 1001 gives index
    // 1, the second text.
    const { length } = await readPicture(call, call.body.imgUrl)
    return samplePictures[length % samplePictures.length]
  }),

  route('POST', '/user/question/info/llm', async (call) => {
    const { length } = await readPicture(call, call.body.imgUrl)
    // A type sent as the text "2" works like the number 2. A missing type becomes NaN, finds no
    // list and is refused below.
    const samples = samplePhotos[Number(call.body.type) as PhotoText]
    if (!samples) throw new Refusal(400, '识别类型不正确')
    return samples[length % samples.length]
  }),

  route('POST', '/user/question/info/generateSampleEssay', ({ body }) => writeEssay(body)),
]

/** The app's field takes 3000 characters. */
const longest = 2500

/** Repeats itself until it is as long as the question asks for. */
function writeEssay(question: Fields<QuestionForm>): string {
  const { title, paragraphs, length } = sampleEssays[checkLanguage(question.subject)]
  const name = [question.questionTypeName, question.name, question.writingRequest].map(text)
  // The first of the three that isn't blank becomes the title, cut to 30 characters. If all are
  // blank, the title has an empty name.
  const lines = [title(name.find((line) => line.trim())?.slice(0, 30) ?? '')]
  const essay = () => lines.join('\n')
  // The paragraphs are added at least once, even if `wordNum` is missing, since a comparison with
  // NaN is false. The limit is tested after each round and counts characters in both languages. A
  // round adds fewer than 300, so the essay stays below 3000.
  do lines.push(...paragraphs)
  while (length(essay()) < Number(question.wordNum) && essay().length < longest)
  return essay()
}

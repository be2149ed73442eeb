/*
 * Puts a two-page PDF of pupils' essays into the stored files, as a sample.
 */
import { pdfDocument } from '@service/core/documents'
import { defineSample } from '@service/core/samples'
import { storedFiles } from '@service/core/storage'

const essays = [
  ['我的家乡', '我的家乡在江边。春天，岸边的柳树抽出嫩芽，小船一只接一只地从桥下穿过。'],
  ['春游', '星期五，老师带我们去公园春游。我们放风筝、看花，还在草地上分享了点心。'],
]

/** Stands in for a file in the teacher's WeChat chats: see src/platform/simulation/apps.ts. */
export const sampleChatFile = defineSample(({ state }) => {
  const parts = essays.flatMap(([heading, text]) => [{ newPage: true } as const, { heading }, text])
  // The first page break is dropped, since it would come before any text. The PDF is built only
  // when its bytes are requested.
  const bytes = () => pdfDocument({ title: '三年级二班作文', parts: parts.slice(1) })
  storedFiles(state).set('sample.pdf', { bytes })
})

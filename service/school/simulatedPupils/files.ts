import { readFile } from 'node:fs/promises'
import type { HandedInFile } from '@/api/smartGrading/commonWorks'
import { pdfDocument, wordDocument } from '@service/core/documents'
import { speech } from '@service/core/speech'
import { defineValue, type State } from '@service/core/state'
import { addFile } from '@service/core/storage'
import { paper } from '@service/school/paper/sheets'

export type FileType = 'IMAGE' | 'AUDIO' | 'VIDEO' | 'ELECTRONIC_FILE' | 'SIGNATURE'

/** A file with its address. That of a sample has no host yet: see `attachmentsWithHost`. */
export type PupilFile = HandedInFile & { url: string }

interface SampleFile {
  type: FileType
  name?: string
  suffix: string
  /** Whole seconds. Some recordings come without: the app then measures them. */
  duration?: number
  make(): Promise<Buffer>
}

const page = (text: string): SampleFile => ({
  type: 'IMAGE',
  suffix: 'jpg',
  make: () => paper.drawEssay(text, true),
})

const recording = (text: string, duration?: number): SampleFile => ({
  type: 'AUDIO',
  name: '录音1',
  suffix: 'mp3',
  duration,
  make: () => speech.record([{ text, voice: 'chinese' }], 0),
})

const signature = (name: string): SampleFile => ({
  type: 'SIGNATURE',
  name: '家长签名.png',
  suffix: 'png',
  make: () => paper.drawSignature(name),
})

const notes = {
  title: '读书笔记',
  parts: [
    '书名：《十万个为什么》',
    '我最喜欢的一问：为什么水会结冰？',
    '我还想知道：冰为什么浮在水面上？',
  ],
}

/** Real files of every kind. Each is made when it is first read. */
const files: SampleFile[] = [
  page('家乡的石桥\n石桥在村口，有三个桥洞。\n爷爷说，它已经一百多岁了。'),
  page('家乡的茶山\n春天，茶山一片新绿。\n采茶的人从清早忙到傍晚。'),
  page('词语积累\n波光粼粼　　蜿蜒曲折\n古色古香　　人来人往'),
  page('守株待兔\n宋国有个农夫，在树桩旁捡到一只兔子。\n从此他天天守着树桩，田地都荒了。'),
  page('我的资料卡\n名称：南山古塔\n高度：七层，四十二米\n故事：塔上能望见整条江。'),
  page('画龙点睛\n画家给龙点上眼睛，龙就飞走了。\n这个故事告诉我们，关键的地方最重要。'),
  recording(
    '秋天的雨，是一把钥匙。它带着清凉和温柔，轻轻地，轻轻地，趁你没留意，把秋天的大门打开了。',
    14,
  ),
  recording('我给爷爷讲了“守株待兔”的故事，爷爷听得很高兴。'),
  {
    type: 'VIDEO',
    name: '讲故事.mp4',
    suffix: 'mp4',
    make: () => readFile(new URL('./lesson.mp4', import.meta.url)),
  },
  {
    type: 'ELECTRONIC_FILE',
    name: '读书笔记.docx',
    suffix: 'docx',
    make: () => wordDocument(notes),
  },
  { type: 'ELECTRONIC_FILE', name: '读书笔记.pdf', suffix: 'pdf', make: () => pdfDocument(notes) },
  signature('王建国'),
  signature('李敏'),
]

/** Each file is made only once, however many pupils hand it in. */
const made = defineValue(() => new Map(files.map((file) => [file, { bytes: file.make }])))

/** One of the sample files of this type, at an address of its own; `position` chooses which. */
export function sampleFile(state: State, type: FileType, position = 0): PupilFile {
  const ofType = files.filter((file) => file.type === type)
  const file = ofType[position % ofType.length]
  const { name, suffix, duration } = file
  return { type, name, url: addFile(state, made(state).get(file)!, suffix), duration }
}

/*
 * Shows graded word sheets, takes corrected verdicts back and sends a sheet as a PDF. Every route
 * passes its sheet through `graded` before using it. `toMarkedSheet` deals the words out over the
 * pages, and saving flattens the pages again and matches by position, so the order of the words is
 * all that ties the two together. Saved verdicts reach the drawn pages through `markedPages`,
 * which compares them with those it last drew.
 */
import type { MarkedWord, WordVerdict, ZcCorrectResult } from '@/api/words/wordResults'
import { pdfDocument } from '@service/core/documents'
import { contentType } from '@service/core/http/contentTypes'
import { fieldsOf, listOf } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { downloadReply } from '@service/core/http/reply'
import type { Call } from '@service/core/http/router'
import { readStored } from '@service/core/storage'
import { openRoute, route } from '@service/school/route'
import { withHost } from '@service/school/works/pages'
import { findWork, isGraded } from '@service/school/works/works'
import { wordDrawing } from './drawing'
import { placeMark, placeWords } from './drawing/places'
import { markedPages, wordsByPage } from './markedPages'
import { wordWorks, type WordWork } from './records'
import { wordReport } from './report'

/** Both generations answer for every sheet: they are two views of the same verdicts. */
export const resultRoutes = [
  route('POST', '/user/zc/record/correct/result/:answerId', (call) =>
    toMarkedSheet(call, graded(findWork(call, wordWorks, call.params.answerId))),
  ),

  route('POST', '/user/zc/record/correct/saveResult/:answerId', (call) => {
    const sheet = graded(findWork(call, wordWorks, call.params.answerId))
    const { userWordList } = fieldsOf<ZcCorrectResult['correctResult']>(call.body.correctResult)
    // The heading entries that `toMarkedSheet` adds have a null `location`; dropping them leaves
    // just the sheet's words.
    const sent = listOf(userWordList)
      .flatMap(listOf)
      .map((word) => fieldsOf<MarkedWord>(word))
      .filter(({ location }) => location)
    // A missing word would shift the verdicts of all words after it, so the counts have to agree.
    if (sent.length !== sheet.words.length) throw new Refusal(400, '批改结果不完整，请刷新后重试')
    // All marks are read before the first is stored, so a bad one is refused with the sheet
    // unchanged.
    const verdicts = sent.map(({ markLocation }) => readVerdict(listOf(markLocation)[0]))
    sheet.words.forEach((word, index) => (word.verdict = verdicts[index]))
  }),

  route('GET', '/user/zc/v2/record/correct/result/:id', (call) => {
    const sheet = graded(findWork(call, wordWorks, call.params.id))
    // `correctResult` holds the pages with marks drawn on them, `answer` the pages as handed in.
    return {
      createTime: sheet.createTime,
      correctResult: {
        name: sheet.name || null,
        userImgAnswerList: withHost(call, markedPages(call.state, sheet)),
      },
      answer: { userImgAnswerList: withHost(call, sheet.userImgAnswerList) },
    }
  }),

  /** A phone's own downloader sends no session; the sheet's random id protects it. */
  openRoute('GET', '/user/zc/export/:id', async (call) => {
    // Looks the sheet up by its id alone, as there is no teacher to check it against; `graded`
    // also takes the undefined of an unknown id.
    const sheet = graded(wordWorks(call.state).get(call.params.id))
    const report = await wordReport(call.state, '字词批改报告', [sheet])
    return downloadReply(await pdfDocument(report), contentType('.pdf'), `${sheet.name}.pdf`)
  }),
]

function graded(sheet?: WordWork): WordWork {
  if (!sheet || !isGraded(sheet)) throw new Refusal(1002, '字词不存在或还没有批改完成')
  return sheet
}

function readVerdict(mark: unknown): WordVerdict {
  // `Number` lets "2" pass as 2, while an undefined `rightType` becomes NaN and is refused.
  const verdict = Number(fieldsOf<{ rightType: WordVerdict }>(mark).rightType)
  if (verdict !== 0 && verdict !== 1 && verdict !== 2) throw new Refusal(400, '批改结果有误')
  return verdict
}

async function toMarkedSheet(call: Call, sheet: WordWork): Promise<ZcCorrectResult> {
  const { id, name, createTime, userImgAnswerList } = sheet
  // The sizes keep the order of the pages, so `sizes[page]` fits both the picture and the words
  // placed on it.
  const sizes = await Promise.all(
    userImgAnswerList.map(({ imgUrl }) => sizeOfPicture(call, imgUrl)),
  )
  const pictures = withHost(call, userImgAnswerList).map(({ imgUrl }, page) => ({
    imgUrl,
    imgW: sizes[page].width,
    imgH: sizes[page].height,
  }))
  // Words are split evenly and rounded up: 17 words on 2 pages give 9 and 8.
  const userWordList = wordsByPage(sheet).map((words, page) => {
    const places = placeWords(
      words.map(({ word }) => word),
      sizes[page],
    )
    // A word without a verdict is sent as 0. `places` runs parallel to `words`, so both use the
    // same index.
    const marked = words.map(({ word, verdict = 0 }, index): MarkedWord => {
      const markLocation = [{ rightType: verdict, zcLocation: placeMark(places[index]) }]
      return { word, location: places[index], markLocation }
    })
    // The real service also lists what it expected but didn't find on the picture.
    return [{ word: '（标题）', location: null, markLocation: null }, ...marked]
  })
  return {
    id,
    name: name || null,
    createTime,
    correctResult: { userImgAnswerList: pictures, userWordList },
  }
}

/**
 * The picture has to be in storage still. One that can't be decoded gets a fixed size, so that its
 * words can still be placed.
 */
async function sizeOfPicture({ state }: Call, imgUrl: string) {
  const { bytes } = (await readStored(state, imgUrl))!
  // The phone may support a format that the drawing library can't decode.
  return wordDrawing.sizeOf(bytes).catch(() => ({ width: 1240, height: 1754 }))
}

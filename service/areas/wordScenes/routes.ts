/*
 * Answers requests for scenes: short texts with given words or verses marked in them. Typed input
 * is split into parts and passed to `sceneAround` or `sceneForVerse`. For a photo the routes only
 * check that it was uploaded and then build scenes from a fixed list, so the answer does not
 * depend on the picture.
 */
import { text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import type { Call } from '@service/core/http/router'
import { route } from '@service/school/route'
import { findPage } from '@service/school/works/pages'
import { sceneAround, sceneForVerse } from './writeScene'

const path = '/user/zc/question'

/** Nothing here can read: every photo has these words and verses. */
const photographed = {
  words: [
    ['春天', '花朵'],
    ['小草', '阳光'],
    ['朗读', '认真'],
  ],
  verses: ['春眠不觉晓，处处闻啼鸟', '举头望明月，低头思故乡'],
}

/**
 * Called before a photo route answers, so an image that `findPage` does not find is refused with
 * 400.
 */
function checkPhoto(call: Call, imgUrl: unknown) {
  if (!findPage(call, text(imgUrl))) throw new Refusal(400, '图片不存在，请重新上传')
}

/**
 * Empty parts are dropped, so separators at the ends do no harm: "a  b " split at spaces gives "a"
 * and "b".
 */
const split = (value: unknown, separator: RegExp) =>
  text(value)
    .split(separator)
    .map((part) => part.trim())
    .filter(Boolean)

export const sceneRoutes = [
  route('POST', `${path}/aiScene/generate/single`, ({ body }) => {
    // Words are separated by spaces, verses by line breaks, so a verse may contain spaces. Without
    // words the request is refused, while the verse route answers empty input with an empty list.
    const words = split(body.text, / +/)
    if (!words.length) throw new Refusal(400, '请输入词语')
    return sceneAround(words)
  }),

  route('POST', `${path}/aiScene/generate/img`, (call) => {
    checkPhoto(call, call.body.imgUrl)
    return photographed.words.map(sceneAround)
  }),

  route('POST', `${path}/aiTextScene/generate/ai`, ({ body }) =>
    split(body.text, /\n/).map(sceneForVerse),
  ),

  route('POST', `${path}/aiTextScene/generate/img`, (call) => {
    checkPhoto(call, call.body.imgUrl)
    return photographed.verses.map(sceneForVerse)
  }),
]

/*
 * Serves the function tiles as lists chosen by the subject in the query. Each route hands one
 * table of keys to `offer`, which picks the subject's list through `listFor`, looks up each key in
 * `functions`, and adds an id, a position and URLs. The template route joins several such lists
 * into named categories.
 */
import type { KingKongCategory, KingKongItem } from '@/api/home/home'
import type { WithQuery } from '@service/core/http/declaredCalls'
import type { Call } from '@service/core/http/router'
import { openRoute } from '@service/school/route'
import { functions, type FunctionKey } from './functions'
import {
  classFunctions,
  classTools,
  gradingEntries,
  homeFunctions,
  largeEntries,
  listFor,
  quizEntries,
  topTools,
} from './lists'

const path = '/system/kingKong'

/** The function tiles of the tab pages. They are shown before sign-in too. */
export const kingKongRoutes = [
  openRoute('GET', `${path}/homeTopTool`, (call) => offer(call, topTools, 'poster')),

  openRoute('GET', `${path}/xcxHomeConfig`, (call) => offer(call, homeFunctions)),

  openRoute('GET', `${path}/template/xcx`, (call): KingKongCategory[] => {
    // `offer` runs once for each list, so `sort` counts from 0 in each: in the first block for
    // Chinese, essay has 0, smartWork 1, and then words 0 again.
    const large = offer(call, largeEntries, 'banner').map((item) => ({ ...item, isBigTitle: true }))
    const block = { categoryType: 'Manual', role: 'TEACHER' }
    return [
      { ...block, name: '批改', funcConfigItems: [...large, ...offer(call, gradingEntries)] },
      { ...block, name: '出题播报', funcConfigItems: offer(call, quizEntries) },
    ]
  }),

  openRoute('GET', `${path}/classTool`, (call) => offer(call, classTools)),

  openRoute('GET', `${path}/classPage`, (call) => offer(call, classFunctions)),
]

/** The app writes the name on a poster; a banner includes its own text. */
type Picture = 'icon' | 'poster' | 'banner'

function offer(
  { query, urlOf }: Call & WithQuery<{ subject: string }>,
  lists: Record<string, FunctionKey[]>,
  picture: Picture = 'icon',
): KingKongItem[] {
  // A request without a subject gets the Chinese list, while a subject that has no list falls
  // through to `other`.
  return listFor(lists, query.subject ?? 'Chinese').map((key, sort) => {
    const item: KingKongItem = functions[key]
    // The fields of the function come first, so that the ones below win. A function without a
    // `customUrl` keeps it empty instead of passing it to `urlOf`.
    return {
      ...item,
      id: `${picture}-${key}`,
      sort,
      imageUrl: urlOf(`/cdn/inReplies/functions/${picture}/${key}.svg`),
      customUrl: item.customUrl && urlOf(item.customUrl),
    }
  })
}

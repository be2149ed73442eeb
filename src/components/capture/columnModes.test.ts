/*
 * Checks the arithmetic behind the column modes: how many pictures a photo counts for, whether it
 * still fits the limit, and where it is cut. The functions are pure, so each test compares plain
 * inputs with results.
 */
import { expect, it } from 'vitest'
import {
  albumLimit,
  albumRefusal,
  bandsOf,
  columnGuides,
  countPictures,
  shutterRefusal,
} from './columnModes'

const shutterFull = (count: number, limit: number) =>
  `当前已有${count}张图片，最多只能上传${limit}张`

// A photo needs room for its pieces: 'double' at 5 of 6 would make 7, so it is refused, and the
// album asks to delete 2 - 1 = 1 picture. With no room at all, the album gives the text passed in
// as `full`.
it.each([
  { mode: 'single', count: 5, limit: 6 },
  {
    mode: 'single',
    count: 6,
    limit: 6,
    shutter: shutterFull(6, 6),
    album: '每篇最多只能上传6张图片',
  },
  {
    mode: 'single',
    count: 4,
    limit: 4,
    shutter: shutterFull(4, 4),
    album: '每篇最多只能上传4张图片',
  },
  { mode: 'ai', count: 5, limit: 6 },
  { mode: 'ai', count: 6, limit: 6, shutter: shutterFull(6, 6), album: '每篇最多只能上传6张图片' },
  { mode: 'double', count: 4, limit: 6 },
  {
    mode: 'double',
    count: 5,
    limit: 6,
    shutter: shutterFull(5, 6),
    album: '当前已有5张图片，最多只能上传6张，双栏模式会分割成2张图片，请先删除1张图片',
  },
  {
    mode: 'triple',
    count: 4,
    limit: 6,
    shutter: shutterFull(4, 6),
    album: '当前已有4张图片，最多只能上传6张，三栏模式会分割成3张图片，请先删除1张图片',
  },
] as const)('$mode with $count of $limit pictures', ({ mode, count, limit, ...refused }) => {
  // Rows without a refusal leave these keys out, which stands for an expected undefined.
  const { shutter, album } = { shutter: undefined, album: undefined, ...refused }
  expect(shutterRefusal(mode, count, limit)).toBe(shutter)
  expect(albumRefusal(mode, count, limit, `每篇最多只能上传${limit}张图片`)).toBe(album)
})

// Five places hold two 'double' photos, as 5 / 2 is rounded down. 'ai' takes one photo however
// many places are free.
it.each([
  { mode: 'ai', free: 6, chosen: 1 },
  { mode: 'single', free: 4, chosen: 4 },
  { mode: 'double', free: 5, chosen: 2 },
  { mode: 'triple', free: 6, chosen: 2 },
] as const)('$mode takes $chosen from the album for $free places', ({ mode, free, chosen }) => {
  expect(albumLimit(mode, free)).toBe(chosen)
})

// 4000 / 3 is rounded down to 1333, so the last row of pixels belongs to no band.
it('cuts a tall photo from top to bottom and turns the bands upright', () => {
  const band = { left: 0, width: 3000, height: 1333 }
  expect(bandsOf({ width: 3000, height: 4000 }, 3)).toEqual([
    { clip: { ...band, top: 0 }, rotate: 270 },
    { clip: { ...band, top: 1333 }, rotate: 270 },
    { clip: { ...band, top: 2666 }, rotate: 270 },
  ])
})

it('cuts a wide photo from left to right', () => {
  expect(bandsOf({ width: 4000, height: 3000 }, 2)).toEqual([
    { clip: { left: 0, top: 0, width: 2000, height: 3000 }, rotate: 0 },
    { clip: { left: 2000, top: 0, width: 2000, height: 3000 }, rotate: 0 },
  ])
})

// A label sits in the middle of its band, (0 + 0.5) / 2 = 0.25, and the line at the border, 1 / 2.
it('marks the bands in the preview', () => {
  expect(columnGuides('single')).toEqual({ labels: [], lines: [] })
  expect(columnGuides('double')).toEqual({
    labels: [
      { text: '分栏一', at: 0.25 },
      { text: '分栏二', at: 0.75 },
    ],
    lines: [0.5],
  })
})

// 1 + 3 + 1 for the uncut photos, then 1 for each band that is already cut.
it('counts a photo as the pictures that it will be cut into', () => {
  const cut = { columns: 'double', isPrepared: true } as const
  expect(countPictures([{}, { columns: 'triple' }, { columns: 'ai' }, cut, cut])).toBe(7)
})

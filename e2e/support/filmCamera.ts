import { mkdtemp, open, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as delay } from 'node:timers/promises'
import { createCanvas, loadImage, type Canvas } from '@napi-rs/canvas'
import { chromium, type Browser, type Page } from 'playwright-core'
import { provideBrowser } from '@scripts/browser'

/** A browser of its own, because a browser has one film for all its pages. */
export interface FilmCamera {
  browser: Browser
  /**
   * What is in front of the camera from now on: a whole frame. It reaches the app a little later;
   * with `viewer`, this is waited for.
   */
  show(picture: Canvas, viewer?: Page): Promise<void>
  close(): Promise<void>
}

/** As of a phone that is held upright. */
const frameSize = { width: 720, height: 960 }
const framesPerSecond = 15

/**
 * The browser plays a film of one frame again and again, reading it from the file each time. So the
 * frame is replaced in that file, and a test needs no film that is cut to the second.
 */
export async function openFilmCamera(): Promise<FilmCamera> {
  const folder = await mkdtemp(join(tmpdir(), 'film-'))
  const path = join(folder, 'film.y4m')
  const { width, height } = frameSize
  const head = `YUV4MPEG2 W${width} H${height} F${framesPerSecond}:1 Ip A1:1 C420jpeg\nFRAME\n`
  const file = await open(path, 'w')
  let mark = 0
  async function show(picture: Canvas, viewer?: Page) {
    const frame = toYuv(picture)
    if (viewer) {
      mark = (mark + 70) % 210
      for (let row = 0; row < markSize; row += 1) {
        const start = (height / 2 + row) * width
        frame.fill(mark, start, start + markSize)
      }
    }
    await file.write(frame, 0, frame.length, head.length)
    for (
      let tries = 1;
      viewer && !(await viewer.evaluate(seesMark, { mark, markSize }));
      tries += 1
    ) {
      if (tries > 500) throw new Error('The picture has not reached the app')
      await delay(20)
    }
  }
  await file.write(head)
  await show(emptyFrame())

  const browser = await chromium.launch({
    executablePath: await provideBrowser(),
    args: [
      '--use-fake-device-for-media-stream',
      '--use-fake-ui-for-media-stream',
      `--use-file-for-fake-video-capture=${path}`,
    ],
  })
  async function close() {
    await browser.close()
    await file.close()
    await rm(folder, { recursive: true })
  }
  return { browser, show, close }
}

/** At the left edge of a frame that is waited for: above and below, the app may cut it off. */
const markSize = 16

/** Runs in the page. */
function seesMark({ mark, markSize }: { mark: number; markSize: number }) {
  const video = document.querySelector('video')
  if (!video?.videoWidth) return false
  const pen = Object.assign(document.createElement('canvas'), { width: 1, height: 1 }).getContext(
    '2d',
  )!
  pen.drawImage(video, 4, video.videoHeight / 2 + 4, markSize / 2, markSize / 2, 0, 0, 1, 1)
  return Math.abs(pen.getImageData(0, 0, 1, 1).data[1] - mark) < 30
}

/** A table top with nothing on it. */
export function emptyFrame(): Canvas {
  const canvas = createCanvas(frameSize.width, frameSize.height)
  const pen = canvas.getContext('2d')
  pen.fillStyle = '#8d7a63'
  pen.fillRect(0, 0, canvas.width, canvas.height)
  return canvas
}

interface Placing {
  /** The part of the picture that is on the paper; all of it unless given. */
  part?: { x: number; y: number; width: number; height: number }
  /** Of the frame's width. */
  size?: number
  /** Clockwise, in degrees. */
  tilt?: number
}

/** A sheet of paper that lies in front of the camera, slightly tilted as a hand would hold it. */
export async function paperFrame(
  picture: Buffer,
  { part, size = 0.7, tilt = 4 }: Placing = {},
): Promise<Canvas> {
  const image = await loadImage(picture)
  const { x, y, width, height } = part ?? { x: 0, y: 0, width: image.width, height: image.height }
  const canvas = emptyFrame()
  const pen = canvas.getContext('2d')
  const shownWidth = canvas.width * size
  const shownHeight = (shownWidth / width) * height
  pen.translate(canvas.width / 2, canvas.height / 2)
  pen.rotate((tilt * Math.PI) / 180)
  const [left, top] = [-shownWidth / 2, -shownHeight / 2]
  pen.fillStyle = 'white'
  pen.fillRect(left, top, shownWidth, shownHeight)
  pen.drawImage(image, x, y, width, height, left, top, shownWidth, shownHeight)
  return canvas
}

/** Brightness for each pixel, and two colour values for each square of four. */
function toYuv(canvas: Canvas): Buffer {
  const { width, height } = frameSize
  const { data } = canvas.getContext('2d').getImageData(0, 0, width, height)
  const frame = Buffer.alloc(width * height * 1.5)
  const [blueAt, redAt] = [width * height, width * height * 1.25]
  for (let y = 0; y < height; y += 1) {
    for (let x = 0; x < width; x += 1) {
      const at = (y * width + x) * 4
      const [red, green, blue] = [data[at], data[at + 1], data[at + 2]]
      const bright = 0.299 * red + 0.587 * green + 0.114 * blue
      frame[y * width + x] = bright
      if (x % 2 || y % 2) continue
      const place = (y / 2) * (width / 2) + x / 2
      frame[blueAt + place] = 128 + (blue - bright) * 0.564
      frame[redAt + place] = 128 + (red - bright) * 0.713
    }
  }
  return frame
}

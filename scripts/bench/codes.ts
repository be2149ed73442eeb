/*
 * Measures the time from a QR code appearing before the camera to the request that registers its
 * pupil. Each run first clears the registrations, opens the scanner on an empty picture and only
 * then shows the code.
 */
import { createCanvas } from '@napi-rs/canvas'
import { emptyFrame, paperFrame } from '@e2e/support/filmCamera'
import { scanWorks } from '@service/areas/scanHomework/homework'
import { sampleScanHomework } from '@service/areas/scanHomework/samples'
import { drawQrCode } from '@service/core/pictures/qrCode'
import { pupilsOf } from '@service/school/classes'
import { worksIn } from '@service/school/works/works'
import { waitForFiles } from './phone'
import type { Section } from './section'

export const codes: Section = {
  description: "a pupil's QR code is held before the open scanner",
  usesCamera: true,
  runs: 7,
  async measure({ page, server, camera }) {
    const { id, classId } = sampleScanHomework(server).copybook
    // The runs share a server, so the pupil registered by the last one is removed here. Without
    // this the page would not show 0/42.
    const registered = worksIn(server.state, scanWorks, { homeworkId: id })
    for (const work of registered) scanWorks(server.state).delete(work.id)
    await camera!.show(emptyFrame())
    await page.goto(`${server.url}/pages/homework/scan/scanPage?id=${id}`)
    await page.getByText('0/42 已登记').waitFor()
    await page.getByRole('button', { name: '开始扫码' }).click()
    await page.getByText('扫码已开启').waitFor()
    await waitForFiles(page)

    const [pupil] = pupilsOf(server.state, classId)
    // Drawn before the clock starts, so that making the picture isn't measured.
    const frame = await paperFrame(printCode(pupil.id), { size: 0.6 })
    // Sent as soon as the code has been read. The camera's own delay counts too.
    const registration = page.waitForRequest(/\/register$/)
    await camera!.show(frame)
    const start = performance.now()
    // The wait was set up before the code was shown, so even a very quick request is noticed.
    await registration
    return { 'code read after, ms': Math.round(performance.now() - start) }
  },
  targets: [{ label: 'code read, ms', value: (ms) => ms['code read after, ms'], atMost: 300 }],
}

/**
 * The code of 480 pixels begins at 60 on a canvas of 600, which leaves a white margin of 60 on
 * each side. A reader needs such a margin to find the code.
 */
function printCode(pupilId: string): Buffer {
  const canvas = createCanvas(600, 600)
  const pen = canvas.getContext('2d')
  pen.fillStyle = 'white'
  pen.fillRect(0, 0, canvas.width, canvas.height)
  const text = `https://example.com/student-submit?studentId=${pupilId}`
  drawQrCode(pen, text, { left: 60, top: 60, size: 480 })
  return canvas.toBuffer('image/png')
}

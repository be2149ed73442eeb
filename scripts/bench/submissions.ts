/*
 * Fills one class of the sample data up to 60 pupils, gives each a work with files of its own, and
 * then opens the homework's page and scrolls through it. The server must hold all the works before
 * the page is opened, as the wait for the count of 60 depends on them. Peak memory is read after
 * the scrolling, so that it covers the whole way.
 */
import { commonWorks } from '@service/areas/commonHomework/records'
import { sampleCommonHomework } from '@service/areas/commonHomework/samples'
import { addFile, readStored } from '@service/core/storage'
import { pupils, pupilsOf } from '@service/school/classes'
import { sampleFile } from '@service/school/simulatedPupils'
import { forHomework, worksIn } from '@service/school/works/works'
import type { LocalServer } from '@service/server'
import { waitForFiles } from './phone'
import { scrollThrough } from './scrolling'
import type { Section } from './section'

const size = 60
const pictures = 6

export const submissions: Section = {
  description: `what ${size} pupils have handed in, ${pictures} pictures and a recording each, is scrolled to its end`,
  runs: 3,
  async measure(phone) {
    const { page, server } = phone
    const homeworkId = await handInAll(server)
    await page.goto(`${server.url}/pages/homework/common/detail?homeworkId=${homeworkId}`)
    await page.getByText(`待点评 ${size}`).waitFor()
    await waitForFiles(page)

    return {
      'frames dropped on the way, %': await scrollThrough(phone),
      'peak memory, MB': await phone.peakMemory(),
    }
  },
  targets: [
    { label: 'dropped, %', value: (share) => share['frames dropped on the way, %'], atMost: 0 },
  ],
}

async function handInAll(server: LocalServer): Promise<string> {
  const { state, clock } = server
  const { open: homework } = sampleCommonHomework(server)
  const { classId, id: homeworkId } = homework
  // Only tops the class up: with 32 pupils there, it adds numbers 33 to 60. A sample class of more
  // than 60 would stay as it is and no longer fit the count that `measure` waits for.
  for (let count = pupilsOf(state, classId).length; count < size; count += 1) {
    pupils(state).add({ classId, name: `学生${count + 1}`, studentNo: String(count + 1) })
  }
  // Works from the sample data would otherwise come on top of the one that each pupil gets below.
  for (const work of worksIn(state, commonWorks, { homeworkId })) commonWorks(state).delete(work.id)

  // The pupils of the sample data share their files, which a browser would load only once.
  const samples = Array.from({ length: pictures }, (_, index) => sampleFile(state, 'IMAGE', index))
  // Each sample is read once, and its bytes are stored again for each pupil.
  const pages = await Promise.all(samples.map(({ url }) => readStored(state, url)))
  const recording = sampleFile(state, 'AUDIO')
  const sound = await readStored(state, recording.url)
  // The class is read anew, to include the pupils just added. With 60 of them, 60 × (6 + 1) = 420
  // files are stored.
  for (const pupil of pupilsOf(state, classId)) {
    const photos = pages.map((page) => ({
      type: 'IMAGE',
      url: addFile(state, { bytes: page!.bytes }, 'jpg'),
    }))
    const voice = { ...recording, url: addFile(state, { bytes: sound!.bytes }, 'mp3') }
    commonWorks(state).add({
      ...forHomework(clock, homework, pupil),
      status: 'Submitted',
      content: '',
      files: [...photos, voice],
    })
  }
  return homeworkId
}

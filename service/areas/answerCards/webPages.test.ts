// @vitest-environment node
import { expect, it } from 'vitest'
import { sampleCardExams } from '@service/areas/examCards/samples'
import { allHomework } from '@service/school/homework/homework'
import { classes, pupilsOf } from '@service/school/classes'
import { sampleClasses, sampleTeacher } from '@service/school/samples'
import { startTestService } from '@service/testing'
import { sampleSheetExams } from './samples'

const { server, call } = await startTestService()

it('shows what colleagues have typed as text, never as a part of its web pages', async () => {
  const { state } = server
  // Written out unescaped, the leading quotes would end an attribute such as a card's alt text,
  // and the tag would become an element of its own.
  const typed = `'"><img src=x onerror=alert(1)>`
  const { sunflowers } = sampleClasses(server)
  // The stored records are changed directly, so the names reach the pages exactly as typed,
  // whatever the routes accept.
  classes(state).get(sunflowers.id)!.name = typed
  for (const pupil of pupilsOf(state, sunflowers.id)) pupil.name = typed
  for (const homework of allHomework(state).all()) homework.name = typed

  const { data } = await call('POST', '/user/auth/login/password', sampleTeacher)
  const pages = [
    'exam-cards',
    `exam-cards/${sampleCardExams(server).midterm.id}`,
    `answer-cards/${sampleSheetExams(server).unitTest.id}`,
    'homework-stats',
  ]
  for (const page of pages) {
    const reply = await fetch(server.urlOf(`/h5/${page}?token=${data.token}`))
    const text = await reply.text()
    // The escaped form must be there too: a page that shows no names at all would pass the second
    // check alone.
    expect(text, page).toContain('&#60;img src=x')
    expect(text, page).not.toContain('<img src=x')
  }
})

/*
 * Lists the upload page and the camera page, both opened for the same pupil of the open sample
 * essay homework.
 */
import { sampleEssayHomework } from '@service/areas/essays/samples'
import { pupilsOf } from '@service/school/classes'
import type { LocalServer } from '@service/server'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

/** A pupil who has not handed in an essay. */
function latecomer(server: LocalServer) {
  const { id, classId } = sampleEssayHomework(server).open
  // The pupil is chosen by position without a look at the works, so the samples must leave the
  // last of the class without an essay.
  return { homeworkId: id, studentId: pupilsOf(server.state, classId).at(-1)!.id }
}

export default [
  { path: '/pages/homework/upload/index', query: (server) => latecomer(server) },
  { path: '/pages/homework/upload/custom-camera', query: (server) => latecomer(server) },
] satisfies PageAddress[]

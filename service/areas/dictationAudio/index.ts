import { defineArea } from '@service/school/area'
import { dictationAudioRoutes } from './routes'

/** The words of dictations, read aloud. */
export default defineArea({ routes: dictationAudioRoutes })

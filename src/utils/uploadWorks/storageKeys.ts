import type { UploadWorkItem } from '@/api/essays/essays'
import type { GradingStandard } from '@/api/questions/questions'
import { userKey } from '@/platform/storage'

/** The works of an upload page. The camera gets the name in its query. */
export const worksKeyOf = (name: string) => userKey<UploadWorkItem[]>(name)
/** The works of the camera on top of that page; removed once the camera has returned them. */
export const cameraWorksKeyOf = (name: string) => worksKeyOf(`${name}Camera`)

export const worksKey = worksKeyOf('imgList')
export const cameraWorksKey = cameraWorksKeyOf(worksKey.name)
/** The grading standard of the works under `worksKey`. */
export const standardKey = userKey<GradingStandard>('questionZw')
/** The grading standard of the last batch that was submitted. */
export const lastStandardKey = userKey<GradingStandard>('questionLink')

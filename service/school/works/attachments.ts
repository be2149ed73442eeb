import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import type { Service } from '@service/core/service'

/** Sample files are stored without the service's host, uploaded ones with it. */
export const attachmentsWithHost = ({ urlOf }: Pick<Service, 'urlOf'>, files: AttachFile[]) =>
  files.map((file) => ({ ...file, url: file.url.startsWith('/') ? urlOf(file.url) : file.url }))

import type { Service } from '@service/core/service'

/** Sample files are stored without the service's host, uploaded ones with it. */
export const attachmentsWithHost = <File extends { url: string }>(
  { urlOf }: Pick<Service, 'urlOf'>,
  files: File[],
): File[] =>
  files.map((file) => ({ ...file, url: file.url.startsWith('/') ? urlOf(file.url) : file.url }))

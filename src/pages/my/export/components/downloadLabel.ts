const labels: Array<[label: string, extensions: string[]]> = [
  ['下载Word', ['docx', 'doc']],
  ['下载PDF', ['pdf', 'PDF']],
  ['下载压缩包', ['zip']],
  ['下载Excel', ['xlsx', 'xls']],
  ['下载PPT', ['pptx', 'ppt']],
  ['下载HTML', ['html']],
  ['下载TXT', ['txt']],
  ['下载音频', ['mp3', 'mp4']],
]

const extensionOf = (zipUrl: string) => zipUrl.slice(zipUrl.lastIndexOf('.') + 1)

/** The label of an export's download button. */
export function downloadLabel(zipUrl: string): string {
  const extension = extensionOf(zipUrl)
  return labels.find(([, extensions]) => extensions.includes(extension))?.[0] ?? '下载文件'
}

/** An audio export is a single file, so its count of works is not shown. */
export const isRecording = (zipUrl: string) => downloadLabel(zipUrl) === '下载音频'

import { toast } from '@/platform/dialogs'
import { readFile } from '@/platform/files'
import { monitor } from '@/platform/monitor'
import { deviceInfo } from '@/platform/runtime'

export type PickSource = '拍照' | '相册'

export const unreadable = '图片读取失败，请重新拍照或选择图片'

/**
 * The file to upload for a picked picture: compressed and upright, or the original if that fails.
 * Some phones return empty files; those are rejected and reported.
 */
export async function preparePicture(
  path: string,
  source: PickSource,
  compress: (photo: string) => Promise<string>,
): Promise<string> {
  let prepared = await compress(path).catch(() => path)
  if (prepared !== path && (await sizeOf(prepared)) === 0) {
    await reportEmpty('压缩结果为空，已改用原图', path, source)
    prepared = path
  }
  if ((await sizeOf(prepared)) === 0) {
    await reportEmpty('待上传文件为空，已拦截', prepared, source)
    toast(unreadable)
    throw new Error('the picture is empty')
  }
  return prepared
}

/** Undefined when the file cannot be read, which is not the same as empty. */
const sizeOf = (path: string) =>
  readFile(path).then(
    ({ size }) => size,
    () => undefined,
  )

async function reportEmpty(reason: string, path: string, source: PickSource) {
  const size = (await sizeOf(path)) ?? '读取失败'
  const { system } = deviceInfo()
  const name = path.slice(path.lastIndexOf('/') + 1)
  monitor.sendException({
    name: 'EmptyImageFile',
    message: `${reason}；来源：${source}；原图大小：${size}；系统：${system}；文件：${name}`,
  })
}

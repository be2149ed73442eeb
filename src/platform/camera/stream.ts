export type Facing = 'back' | 'front'

/** The device's camera at the highest resolution that it offers for moving pictures. */
export async function openCamera(facing: Facing): Promise<MediaStream> {
  if (!navigator.mediaDevices) throw new Error('当前浏览器不支持相机')
  try {
    return await navigator.mediaDevices.getUserMedia({
      audio: false,
      video: {
        facingMode: { ideal: facing === 'back' ? 'environment' : 'user' },
        width: { ideal: 3840 },
        height: { ideal: 2160 },
      },
    })
  } catch (error) {
    throw new Error(reasons[(error as DOMException).name] ?? '相机无法启动')
  }
}

const reasons: Record<string, string> = {
  NotAllowedError: '没有相机权限',
  NotFoundError: '没有找到相机',
  NotReadableError: '相机正被其他应用使用',
}

export function closeCamera(stream: MediaStream) {
  stream.getTracks().forEach((track) => track.stop())
}

/** Browsers know the lamp of the camera, but their types don't. */
type Torch = { torch?: boolean }

/** Resolves to false when the camera has no lamp. */
export async function setTorch(stream: MediaStream, torch: boolean): Promise<boolean> {
  const [track] = stream.getVideoTracks()
  const { torch: hasTorch } = (track.getCapabilities?.() ?? {}) as Torch
  if (!hasTorch) return false
  await track.applyConstraints({ advanced: [{ torch } as Torch & MediaTrackConstraintSet] })
  return true
}

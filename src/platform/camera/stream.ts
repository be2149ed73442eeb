export type Facing = 'back' | 'front'

/** Opens the device's camera at its highest video resolution, or near to `longSide` in pixels. */
export async function openCamera(facing: Facing, longSide = 3840): Promise<MediaStream> {
  if (!navigator.mediaDevices) throw new Error('当前浏览器不支持相机')
  try {
    return await navigator.mediaDevices.getUserMedia({
      audio: false,
      video: {
        facingMode: { ideal: facing === 'back' ? 'environment' : 'user' },
        width: { ideal: longSide },
        height: { ideal: (longSide * 9) / 16 },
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

/** Browsers support the torch constraint, but the DOM types lack it. */
type Torch = { torch?: boolean }

/** Resolves to false when the camera has no torch. */
export async function setTorch(stream: MediaStream, torch: boolean): Promise<boolean> {
  const [track] = stream.getVideoTracks()
  const { torch: hasTorch } = (track.getCapabilities?.() ?? {}) as Torch
  if (!hasTorch) return false
  await track.applyConstraints({ advanced: [{ torch } as Torch & MediaTrackConstraintSet] })
  return true
}

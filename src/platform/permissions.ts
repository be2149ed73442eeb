export type PermissionName = 'camera' | 'microphone' | 'notifications'

/** What the teacher has decided so far; 'prompt' also where the browser does not say. */
export async function permissionState(name: PermissionName): Promise<PermissionState> {
  try {
    return (await navigator.permissions.query({ name })).state
  } catch {
    return 'prompt'
  }
}

/** Lets the browser ask the teacher, unless that is decided already. */
export async function requestPermission(name: PermissionName): Promise<PermissionState> {
  try {
    if (name === 'notifications') {
      const answer = await Notification.requestPermission()
      return answer === 'default' ? 'prompt' : answer
    }
    const stream = await navigator.mediaDevices.getUserMedia({
      audio: name === 'microphone',
      video: name === 'camera',
    })
    stream.getTracks().forEach((track) => track.stop())
    return 'granted'
  } catch {
    // Refused, or there is no such device, or the page is not on https.
    return 'denied'
  }
}

/** The camera can't be used; the message tells the teacher why. */
export class CameraError extends Error {}

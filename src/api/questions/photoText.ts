/** What the teacher has photographed instead of typing it. */
export const PhotoText = { task: 0, standard: 1, openings: 2 } as const

export type PhotoText = (typeof PhotoText)[keyof typeof PhotoText]

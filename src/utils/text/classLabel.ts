import type { ClassRecord } from '@/api/classes/classes'

/** 火箭班-三年级2班; a class without a name is 三年级2班. */
export const classLabel = ({ name, gradeStr, classNum }: ClassRecord) =>
  `${name ? `${name}-` : ''}${gradeStr}${classNum}`

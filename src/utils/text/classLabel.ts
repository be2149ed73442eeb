import type { ClassRecord } from '@/api/classes/classes'

type Grade = Partial<Pick<ClassRecord, 'gradeStr' | 'classNum'>>

/** 三年级2班 */
export const gradeLabel = ({ gradeStr, classNum }: Grade) => `${gradeStr ?? ''}${classNum ?? ''}`

/** 火箭班-三年级2班; a class without a name is 三年级2班. */
export const classLabel = ({ name, ...grade }: Grade & Pick<ClassRecord, 'name'>) =>
  [name, gradeLabel(grade)].filter(Boolean).join('-')

/** 火箭班; a class without a name is 三年级2班. */
export const shortClassLabel = ({ name, ...grade }: Grade & Pick<ClassRecord, 'name'>) =>
  name || gradeLabel(grade)

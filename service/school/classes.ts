import { labelOf } from './dictionaries'
import type { State } from '@service/state'

export interface Pupil {
  id: string
  name: string
  /** Empty when the teacher gave none. */
  studentNo: string
}

export interface SchoolClass {
  id: string
  creatorId: string
  name: string
  grade: string
  /** With its unit: 3班. */
  classNum: string
  pupils: Pupil[]
}

type NewClass = Omit<SchoolClass, 'id' | 'pupils'> & { pupils: Array<Omit<Pupil, 'id'>> }

export function addClass(state: Pick<State, 'classes' | 'newId'>, known: NewClass): SchoolClass {
  const pupils = known.pupils.map((pupil) => ({ ...pupil, id: state.newId() }))
  const added = { ...known, id: state.newId(), pupils }
  state.classes.set(added.id, added)
  return added
}

/** 火箭班-三年级2班; a class without a name is 三年级2班. */
export const labelOfClass = ({ name, grade, classNum }: SchoolClass) =>
  `${name && `${name}-`}${labelOf('GradeV2Enum', grade)}${classNum}`

/** One pupil a line: the name and, after a blank, the number. Names may hold blanks themselves. */
export function readRoster(text: string): Array<Omit<Pupil, 'id'>> {
  return text
    .split(/[\r\n]+/)
    .map((line) => /^(.+?)(?:\s+(\S*\d\S*))?$/.exec(line.trim()))
    .filter((match) => match !== null)
    .map(([, name, studentNo = '']) => ({ name, studentNo }))
}

import type { NewPupil } from './classes'

/** The pupils of a class list: each has a line with the name and, after a space, the number. */
export const readRoster = (text: string): NewPupil[] =>
  text
    .split('\n')
    .map((line) => /^(.+?)(?:\s+(\S*\d\S*))?$/.exec(line.trim()))
    .filter((match) => match !== null)
    .map(([, name, studentNo = '']) => ({ name, studentNo }))

import type { NewPupil } from './classes'

/** 五（3）班学生名单; 序号 姓名 学号; #接龙 */
const heading = /名单|名册|姓名|^#|班$/
/** "1、" or "2.", and the "3 " of a copied table */
const listNumber = /(?:^|\s+)\d+\s*[、.．]\s*|^\d+\s+/
/** 妈妈 13900000000 */
const phone = /\s1\d{10}$/

/**
 * The pupils in a text that a teacher has typed or pasted. Each has a line, which begins with the name
 * and, after a space, the number. A text of a single line may name them all.
 */
export function readRoster(text: string): NewPupil[] {
  const lines = text.split(/[\r\n]+/).filter((line) => !heading.test(line.trim()))
  const entries = lines.length === 1 ? splitLine(lines[0].trim()) : lines
  return entries
    .map((entry) => /^(.+?)(?:\s+(\S*\d\S*).*)?$/.exec(entry.replace(listNumber, '').trim()))
    .filter((match) => match !== null)
    .map(([, name, studentNo = '']) => ({ name, studentNo }))
}

/** 1、张三 2、李四; 张三、李四; 张三 1201 李四 1202 */
function splitLine(line: string): string[] {
  if (/^\d+\s*[、.．]/.test(line)) return line.split(listNumber)
  if (/[、，,；;]/.test(line)) return line.split(/[、，,；;]/)
  const numbered = line.match(/\D+\s\S*\d\S*/g)?.filter((entry) => !phone.test(entry)) ?? []
  return numbered.length > 1 ? numbered : [line]
}

/** 第一组：张三 李四 */
const title = /^\S*(名单|名册|组)[：:]\s*/
/** 五（3）班学生名单; 序号 姓名 学号; #接龙 */
const heading = /名单|名册|姓名|^#|^\S*班$/
/** "1、" or "2.", and the "3 " of a copied table. */
const listNumbers = /(?:^|\s+)\d+\s*[、.．]\s*|^[1-9]\d?\s+/g
const separators = /[、，,；;]/g
const genders = /(^|\s)[男女](?!\S)/g
/** 李　明, as wide as the longer names above and below. */
const widenedNames = /(^|\s)(\p{Script=Han})\s+(\p{Script=Han})(?!\S)/gu
const gluedNumber = /(\p{Script=Han})(\d+)(?!\S)/gu

const isName = (word: string) => /^[\p{Script=Han}·]{2,}$/u.test(word)
const isNumber = (word: string) => /^[\w-]*\d[\w-]*$/.test(word)
/** What other columns of a table say: 四年级2班, 13900000000. */
const isBeside = (word: string) =>
  /^1[3-9]\d{9}$/.test(word) || (/\d/.test(word) && !isNumber(word))

/**
 * A class list as the service reads it: each pupil has a line, with the name and, after a space, the
 * number. Teachers paste tables and chats, or name all pupils in one line.
 */
export function cleanRoster(text: string): string {
  const lines = text.split(/[\r\n]+/).map((line) => line.trim().replace(title, ''))
  const pupils = lines.filter((line) => line && !heading.test(line))
  const clean = pupils.map((line) => cleanLine(line, pupils.length === 1)).join('\n')
  // The service may still find pupils there.
  return clean || text.trim()
}

function cleanLine(line: string, isOnly: boolean): string {
  const words = line
    .replace(listNumbers, ' ')
    .replace(separators, ' ')
    .replace(genders, ' ')
    .replace(widenedNames, '$1$2$3')
    .replace(gluedNumber, '$1 $2')
    .split(/\s+/)
    .filter((word) => word && !isBeside(word))
  const names = words.filter((word) => !isNumber(word))
  const numbers = words.filter(isNumber)
  if (!names.length) return line
  if (!names.every(isName)) return [...names, ...numbers.slice(0, 1)].join(' ')
  const namesSeveral = isOnly && (numbers.length > 1 || line.search(separators) >= 0)
  if (!numbers.length || namesSeveral)
    return words.join(' ').replace(/ (?=[\p{Script=Han}])/gu, '\n')
  // Further words are a note: 转学, 组长.
  return `${names[0]} ${numbers[0]}`
}

/** 四年级2班名单：张三、李四 */
const title = /^\S*(名单|名册):\s*/
/** 五(3)班学生名单; 序号 姓名 学号; #接龙; 2026年9月; 共38人 */
const heading =
  /名单|名册|姓名|名字|班主任|合计|^#|^\S*(班|学生|老师)$|^\S*\d\)?(年|学年|班|人)\S*$/
/** "1、", "2." or "(3)". */
const listNumbers = /(?:^|\s+)\(?\d+\s*[、.:)](?!\d)/g
const separators = /[、,;:|"]/g
/** 李　明, as wide as the longer names above and below. */
const widenedNames = /(^|\s)(?![男女汉])(\p{Script=Han})\s+(\p{Script=Han})(?!\S)/gu
/** 张三901, but not a namesake with a number of his own: 张伟1 901, 张伟1 男 901 */
const gluedNumber = /(\p{Script=Han})(\d+)(?!\S|\s+([男女]\s+)?\d{1,10}\b)/gu
const gluedName = /(^|\s)(\d+)(\p{Script=Han}{2,4})(?!\S)/gu
/** The "3" of a copied table. */
const rowNumber = /^[1-9]\d?[\s,]+/
const nextRow = /\s+(?=[1-9]\d?\s+\p{Script=Han})/u

const isNumber = (word: string) => /^[\w-]*\d[\w-]*$/.test(word)
/** What other columns of a table say: 组长, 汉族, a phone, an identity card, a birthday, 四年级2班. */
const isBeside = (word: string) =>
  /^([男女]生?|汉|妈妈|爸爸|母亲|父亲|奶奶|爷爷|外婆|外公|转学)$/.test(word) ||
  /(族|组|班|[班组队]长|委员|代表)$/.test(word) ||
  /^(1[3-9]\d{9}|\d{17}[\dX]|(19|20)\d\d-\d+-\d+)$/i.test(word) ||
  (/^\d/.test(word) && !isNumber(word))

/**
 * A class list as the service reads it: each pupil has a line, with the name and, after a space, the
 * number. Teachers paste tables and chats, or name all pupils in one line.
 */
export function cleanRoster(text: string): string {
  // Full-width digits and signs become plain ones.
  const lines = text
    .normalize('NFKC')
    .split(/[\r\n]+/)
    .map(cleanLine)
  const headings = lines.filter((line) => heading.test(line)).join('\n')
  const pupils = lines.filter((line) => line && !heading.test(line))
  const nameSeveral = pupils.length === 1 || /姓名.*姓名/.test(headings)
  const clean = pupils
    .flatMap((line) => (nameSeveral && rowNumber.test(line) ? line.split(nextRow) : line))
    .map((row) => (/^学号/m.test(headings) ? row : row.replace(rowNumber, '')))
    .flatMap((row) => readRow(row, nameSeveral))
  // The service may still find pupils there.
  return clean.join('\n') || text.trim()
}

const cleanLine = (line: string) =>
  line
    .trim()
    .replace(/:$/, '')
    .replace(title, '')
    .replace(listNumbers, ' , ')
    .replace(separators, ' , ')
    .replace(widenedNames, '$1$2$3')
    .replace(gluedNumber, '$1 $2')
    .replace(gluedName, '$1$2 $3')
    .trim()

/** `mayNameSeveral`: also where not each of them has a number. */
function readRow(row: string, mayNameSeveral: boolean): string[] {
  const words = row.split(/\s+/).filter((word) => word && !isBeside(word))
  const entries = joinNames(words)
  const names = entries.filter((entry) => !isNumber(entry))
  const numbers = entries.filter(isNumber)
  if (!names.length) return [row]
  const namesSeveral =
    !numbers.length ||
    (mayNameSeveral && (numbers.length > 1 || words.includes(','))) ||
    // 张三 901 李四 902
    names.length === numbers.length
  // Further words are a note.
  return namesSeveral ? pairsOf(entries) : [`${names[0]} ${numbers[0]}`]
}

/** A new name begins with two Chinese characters. What else follows belongs to it: Tom Li, 张三 Jack. */
function joinNames(words: string[]): string[] {
  const entries: string[] = []
  let mayGoOn = false
  for (const word of words) {
    const isPart = word !== ',' && !isNumber(word)
    const isNew = /\p{Script=Han}/u.test(entries.at(-1) ?? '') && /^\p{Script=Han}{2}/u.test(word)
    if (mayGoOn && isPart && !isNew) entries.push(`${entries.pop()} ${word}`)
    else if (word !== ',') entries.push(word)
    mayGoOn = isPart
  }
  return entries
}

/** The number stands before each name, or after it. */
function pairsOf(entries: string[]): string[] {
  const pupils: Array<{ name?: string; no?: string }> = []
  for (const entry of entries) {
    const key = isNumber(entry) ? 'no' : 'name'
    if (!pupils.length || pupils.at(-1)![key]) pupils.push({})
    pupils.at(-1)![key] = entry
  }
  return pupils.filter(({ name }) => name).map(({ name, no }) => (no ? `${name} ${no}` : name!))
}

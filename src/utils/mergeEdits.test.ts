/*
 * Checks the three-way merge of a form: the record as opened, as the teacher edited it and as it
 * is now. The cases go from plain fields to the order of lists, and then to how entries are
 * matched. Matching decides whether two changes meet in one entry or end up as two.
 */
import { expect, it } from 'vitest'
import { mergeEdits } from './mergeEdits'

const opened = { name: '口算', files: ['1'], times: { deadline: '03-08', reminder: '' } }

it.each<[string, Partial<typeof opened>]>([
  ['nothing', {}],
  ['the name', { name: '口算二' }],
  ['a list', { files: ['1', '2'] }],
  ['one of the times', { times: { deadline: '03-08', reminder: '03-07' } }],
])('changes %s, and leaves what a colleague has changed', (_, edit) => {
  // The colleague has moved the deadline and added `note`, which the form never had. Where she
  // sets a reminder, both sides have changed `times`, so it is merged by field: 03-10 from the
  // colleague, 03-07 from her.
  const current = { ...opened, times: { deadline: '03-10', reminder: '' }, note: '新' }
  const merged = mergeEdits(opened, { ...opened, ...edit }, current)
  const reminder = edit.times?.reminder ?? ''
  expect(merged).toEqual({ ...current, ...edit, times: { deadline: '03-10', reminder } })
})

/** Each letter is an entry. */
it.each([
  ['nothing', 'abc', 'abc', 'abc', 'abc'],
  ['only hers', 'abc', 'xbyc', 'abc', 'xbyc'],
  ['only the colleague’s', 'abc', 'abc', 'cxa', 'cxa'],
  ['both add', 'abc', 'xabyc', 'abcz', 'xabycz'],
  ['both add the same', 'ab', 'abx', 'xab', 'xab'],
  ['both delete', 'abc', 'ab', 'bc', 'b'],
  ['she replaces one, the colleague another', 'abc', 'axc', 'yabc', 'yaxc'],
  ['both replace neighbours', 'abc', 'axc', 'ybc', 'yxc'],
  ['she orders, the colleague adds and deletes', 'abcd', 'dcba', 'abxd', 'dbxa'],
  ['both order', 'abc', 'cba', 'bac', 'cba'],
  ['the colleague orders, she adds', 'abc', 'abxc', 'cba', 'cbxa'],
  ['equal entries', 'aab', 'aaab', 'aabx', 'aaabx'],
  ['she empties it', 'ab', '', 'abx', 'x'],
])('lists: %s', (_, before, hers, now, merged) => {
  // With 'abcd', 'dcba' and 'abxd', her order leads because she has reordered. The new x follows b
  // in the colleague's list, so it goes in after b: d c b x a. Then c drops out, as she left it
  // unchanged and the colleague deleted it.
  expect(mergeEdits([...before], [...hers], [...now]).join('')).toBe(merged)
})

// ' 甲' and '甲' count as one entry, so her replacing it still removes the saved one. Where both
// lists have a new entry of the same trimmed name, hers stays, with its blank, and isn't doubled.
it('knows what was saved without the blanks around it', () => {
  expect(mergeEdits([' 甲', ' 乙'], ['丙', ' 乙'], ['甲', '丁'])).toEqual(['丙', '丁'])
  const [typed, saved] = [{ title: '结尾 ' }, { title: '结尾' }]
  expect(mergeEdits([], [typed], [saved])).toEqual([typed])
})

type Entry = Record<string, unknown>
// The first naming field with a value counts, so a null `studentId` gives way to `name`, and an
// empty `title` to `text`.
it.each<[string, Entry, Entry, Entry, Entry]>([
  [
    'pupils by their id, also when both correct one',
    { studentId: 7, name: '李雷', no: '01' },
    { studentId: 7, name: '李蕾', no: '01' },
    { studentId: 7, name: '李雷', no: '02' },
    { studentId: 7, name: '李蕾', no: '02' },
  ],
  [
    'typed-in pupils by name, whatever their row is called this time',
    { key: '1', studentId: null, name: '李雷', scores: { 语文: 90, 数学: null } },
    { key: '1', studentId: null, name: '李雷', scores: { 语文: 91, 数学: null } },
    { key: '2', studentId: null, name: '李雷', scores: { 语文: 90, 数学: 80 } },
    { key: '2', studentId: null, name: '李雷', scores: { 语文: 91, 数学: 80 } },
  ],
  [
    'exercises by their question',
    { question: '仿写一句', tip: '', answer: '' },
    { question: '仿写一句', tip: '用比喻', answer: '' },
    { question: '仿写一句', tip: '', answer: '花儿笑了' },
    { question: '仿写一句', tip: '用比喻', answer: '花儿笑了' },
  ],
  [
    'levels by their code, though all names change',
    { itemCode: 'lv1', itemName: '优秀', points: 5, sort: 1 },
    { itemCode: 'lv1', itemName: '优', points: 5, sort: 1 },
    { itemCode: 'lv1', itemName: '优秀', points: 3, sort: 2 },
    { itemCode: 'lv1', itemName: '优', points: 3, sort: 2 },
  ],
  [
    'texts without a title by their words, and blanks by their place',
    { title: '', text: '翻阅', marks: [{ start: 1 }] },
    { title: '', text: '翻阅', marks: [{ start: 1 }, { start: 2 }] },
    { title: '', text: '翻阅', marks: [{ start: 1, pinyin: 'yuè' }] },
    { title: '', text: '翻阅', marks: [{ start: 1, pinyin: 'yuè' }, { start: 2 }] },
  ],
])('tells %s', (_, before, hers, now, merged) => {
  const [first, added] = [{ name: '甲' }, { name: '乙' }]
  // The entry under test stands at another index than before, so only its name can match it. The
  // colleague's order holds, as she has changed none.
  expect(mergeEdits([first, before], [first, hers], [added, now, first])).toEqual([
    added,
    merged,
    first,
  ])
})

/**
 * The default answer and tip are what a retitled exercise still shares with its former self. By
 * one such text it gets its former name back.
 */
const exercise = (question: string, answer = '花儿笑了', tip = '用比喻') => ({
  question,
  tip,
  answer,
})
it.each([
  ['she, the other text the colleague', exercise('仿写两句'), exercise('仿写一句', '风在唱')],
  ['the colleague, the other text she', exercise('仿写一句', '风在唱'), exercise('仿写两句')],
])('a title that is corrected makes no second entry: by %s', (_, hers, now) => {
  // Blank texts don't count as shared, so 扩写 can't pass for 仿写一句 under a new title.
  const [first, added] = [exercise('造句', '', ''), exercise('扩写', '', '')]
  expect(mergeEdits([first, exercise('仿写一句')], [first, hers], [first, now, added])).toEqual([
    first,
    exercise('仿写两句', '风在唱'),
    added,
  ])
})

it('corrects the title of an entry that both have changed to hers', () => {
  // Both new titles lead back to 甲, so there is one entry to merge. Otherwise the list would hold
  // 乙 and 丙.
  const merged = mergeEdits([exercise('甲')], [exercise('乙')], [exercise('丙')])
  expect(merged).toEqual([exercise('乙')])
})

it('mixes no new exercise with one that was deleted', () => {
  const hers = exercise('甲', '她的答案')
  // Shares neither answer nor tip with 甲, so it is an entry of its own.
  const added = exercise('乙', '别的答案', '别的提示')
  expect(mergeEdits([exercise('甲')], [hers], [added])).toEqual([added, hers])
})

it.each(['id', 'ruleCode'])(
  'mixes no two records that were chosen in place of one, told apart by %s',
  (field) => {
    const chosen = (id: string, pages: string[]) => ({ chosen: { [field]: id, pages } })
    const hers = chosen('2', ['b1', 'b2'])
    // Merged by field, her record 2 would list the pages c1 and c2 beside its own.
    expect(mergeEdits(chosen('1', ['a']), hers, chosen('3', ['c1', 'c2']))).toEqual(hers)
  },
)

it('keeps an entry that she has changed, though a colleague has deleted it', () => {
  const [math, biology] = ['数学', '生物'].map((name) => ({ name, fullScore: 100 }))
  const hers = { ...math, fullScore: 120 }
  // Biology goes because she left it as it was when opened.
  expect(mergeEdits([math, biology], [hers, biology], [])).toEqual([hers])
})

it('tells comments by their text, as their ids are new at each load', () => {
  const load = (texts: string) => [...texts].map((text) => ({ id: Math.random(), text, files: [] }))
  const before = load('abc')
  // Her x counts as a new entry, and b as deleted by her. The b loaded last differs from the
  // opened one by its id, so both sides have changed it, and her deletion holds.
  const hers = [before[0], { ...before[1], text: 'x' }, before[2]]
  const merged = mergeEdits(before, hers, load('bcd'))
  expect(merged.map(({ text }) => text).join('')).toBe('xcd')
})

it('keeps photos of one name apart', () => {
  const photo = (url: string) => ({ name: 'image.jpg', url })
  // `url` comes before `name` among the naming fields. By name, photos 2 and 3 would both be the
  // second image.jpg, and 3 would be lost.
  const merged = mergeEdits([photo('1')], [photo('1'), photo('2')], [photo('1'), photo('3')])
  expect(merged).toEqual(['1', '2', '3'].map(photo))
})

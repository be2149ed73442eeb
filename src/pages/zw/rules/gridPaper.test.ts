/*
 * Checks the 13-cell grid by drawing each laid-out row as a short string and comparing it with the
 * expected drawing. The first table covers lines without an indent, with their blanks, marks,
 * digits, dividers and dashes. The second covers paragraphs that start with a two-cell indent.
 */
import { expect, it } from 'vitest'
import { toGridRows, toIndentedGridRows, type GridRow } from './gridPaper'

/** That many characters, as a text or one to a cell. */
const text = (length: number) => '一'.repeat(length)
/**
 * Joined by blanks just as `draw` joins cells, so that it can be set into an expected row.
 */
const cells = (length: number) => Array(length).fill('一').join(' ')

/** A row as its cells: "_" is a blank, "(。”)" a pair, "“一>" merged at the end, "+，" hanging. */
function draw(row: GridRow) {
  const drawn = row.map(({ content, isHanging, isPaired, isEndMerged }) => {
    // An empty cell, such as the second one of a surrogate pair, is drawn as nothing, which leaves
    // two blanks in the drawing.
    const shown = content.replace(' ', '_')
    return `${isHanging ? '+' : ''}${isPaired ? `(${shown})` : shown}${isEndMerged ? '>' : ''}`
  })
  return drawn.join(' ')
}

// After 12 characters, an opening mark falls in the last cell. It takes a following 一 in with it,
// but stays alone before two digits, a dash or a divider. The pair `：“` is split there, because
// sharing the cell would leave “ at the row's end; it starts the next row instead.
it.each<[string, string, string[]]>([
  ['nothing', '', []],
  ['only blanks', '   ', ['_']],
  ['a single blank', ' ', ['_']],
  ['blanks around a letter', '   a   ', ['_ _ _ a']],
  ['blanks after a full row', `${text(13)}  `, [cells(13)]],
  ['a full row', text(14), [cells(13), '一']],

  ['a closing mark after a full row', `${text(13)}，一`, [`${cells(13)} +，`, '一']],
  ['two closing marks', `${text(13)}。”一`, [`${cells(13)} +(。”)`, '一']],
  ['closing marks that are no pair', `${text(13)}。）一`, [`${cells(13)} +。`, '） 一']],
  ['an ellipsis after a full row', `${text(13)}……一`, [cells(13), '… … 一']],
  ['an ellipsis across the end', `${text(12)}……”`, [`${cells(12)} … +(…”)`]],
  ['a dash across the end', `${text(12)}—`, [`${cells(12)} — +—`]],

  ['an opening mark in the last cell', `${text(12)}“一一`, [`${cells(12)} “一>`, '一']],
  ['a single character in brackets', `${text(12)}（一）`, [`${cells(12)} （一> +）`]],
  ['an opening mark before two digits', `${text(12)}（12）`, [`${cells(12)} （`, '12 ）']],
  ['an opening mark before one digit', `${text(12)}“1一`, [`${cells(12)} “1>`, '一']],
  ['an opening mark before a dash', `${text(12)}“——`, [`${cells(12)} “`, '— —']],
  ['an opening mark before a divider', `${text(12)}“\u200B一`, [`${cells(12)} “`, '一']],
  ['an opening mark at the end', `${text(12)}“`, [`${cells(12)} “`]],
  ['a pair that would end the row open', `${text(12)}：“一`, [`${cells(12)} ：`, '“ 一']],
  ['a pair that would hang open', `${text(13)}：“一`, [`${cells(13)} +：`, '“ 一']],
  ['pairs within a row', '：“一。”，《一》、', ['(：“) 一 (。”) (，《) 一 (》、)']],

  ['four digits and three', '2026年123', ['20 26 年 12 3']],
  ['a date', '2026年3月15日', ['20 26 年 3 月 15 日']],
  ['full-width digits', '１２', ['１ ２']],

  ['a divider between marks', '。\u200B”', ['。 ”']],
  ['a divider between digits', '1\u200B2', ['1 2']],
  ['dividers before a hanging mark', `${text(13)}\u200B\u200B，一`, [`${cells(13)} +，`, '一']],
  ['a divider and blanks after a pair', '。”\u200B  ', ['(。”)']],

  ['full stops', 'a...b', ['a … … b']],
  ['a mixed ellipsis', 'a…....…b', ['a … … b']],
  ['two full stops', 'a..b', ['a . . b']],
  ['dashes of any kind', 'a–b―—―c-', ['a — — b — — c -']],
  ['a rare character', '𠮷一', ['𠮷  一']],
])('lays out %s', (_, line, rows) => {
  expect(toGridRows(line).map(draw)).toEqual(rows)
})

// The indent uses two of the 13 cells, so 11 characters fill the first row and 17 leave 6 for the
// second. Blanks in the text are added to the indent.
it.each<[string, string, string[]]>([
  ['no text', '', []],
  ['a mark after a full row', `${text(11)}，`, [`_ _ ${cells(11)} +，`]],
  ['a closing mark in the next row', `${text(17)}。`, [`_ _ ${cells(11)}`, `${cells(6)} 。`]],
  ['blanks of its own', '  一', ['_ _ _ _ 一']],
  ['several rows', text(15), [`_ _ ${cells(11)}`, cells(4)]],
])('indents a paragraph with %s', (_, line, rows) => {
  expect(toIndentedGridRows(line).map(draw)).toEqual(rows)
})

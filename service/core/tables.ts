import { defineValue, type State } from './state'

/** A declared table. Call it with a service's state to get the rows: `classes(state).get(id)`. */
export type Table<Row> = (state: State) => Rows<Row>

export interface Rows<Row> {
  readonly size: number
  get(key: string | undefined): Row | undefined
  has(key: string): boolean
  /** In the order in which they were added. */
  all(): Row[]
  find(test: (row: Row) => unknown): Row | undefined
  filter(test: (row: Row) => unknown): Row[]
  /** Stores a row under a new id. */
  add(fields: Omit<Row, 'id'>): Row
  /** Stores or replaces a row under a key of the caller's choice, such as a token. */
  set(key: string, row: Row): Row
  /** Also deletes the rows of all tables that belong to this row. */
  delete(key: string): void
  deleteWhere(test: (row: Row) => unknown): void
}

interface TableOptions<Row> {
  /**
   * The owners of a row: each field that holds the key of a row in another table, with that table.
   * A row is deleted together with any of its owners.
   */
  belongsTo: { [Field in keyof Row]?: Table<unknown> } | 'nobody'
  /** Cleans up what is not in a table: a stored file, a running job. */
  onDelete?(row: Row, state: State): void
}

/** For each table in use: deletes its rows that belong to the given row of the given table. */
const cascades = defineValue((): Array<(owner: Table<unknown>, key: string) => void> => [])

export function defineTable<Row>({ belongsTo, onDelete }: TableOptions<Row>): Table<Row> {
  const owners = belongsTo === 'nobody' ? [] : Object.entries(belongsTo)

  const table: Table<Row> = defineValue((state) => {
    const stored = new Map<string, Row>()
    const rows: Rows<Row> = {
      get size() {
        return stored.size
      },
      get: (key) => (key === undefined ? undefined : stored.get(key)),
      has: (key) => stored.has(key),
      all: () => [...stored.values()],
      find: (test) => rows.all().find(test),
      filter: (test) => rows.all().filter(test),
      add(fields) {
        const id = state.newId()
        return rows.set(id, { ...fields, id } as Row)
      },
      set(key, row) {
        stored.set(key, row)
        return row
      },
      delete(key) {
        const row = stored.get(key)
        if (row === undefined) return
        stored.delete(key)
        onDelete?.(row, state)
        for (const cascade of cascades(state)) cascade(table, key)
      },
      deleteWhere(test) {
        for (const [key, row] of stored) if (test(row)) rows.delete(key)
      },
    }

    cascades(state).push((deletedFrom, key) => {
      for (const [field, owner] of owners) {
        if (owner === deletedFrom) rows.deleteWhere((row) => row[field as keyof Row] === key)
      }
    })
    return rows
  })
  return table
}

// @vitest-environment node
import { expect, it } from 'vitest'
import { createState } from './state'
import { defineTable } from './tables'

interface Note {
  id: string
  folderId?: string
  authorId?: string
  /** Holds an author's id too, but is not declared as an owner. */
  readerId?: string
}

/**
 * Shared by all states, unlike the rows: `onDelete` adds the id of each deleted note.
 */
const deleted: string[] = []
const authors = defineTable<{ id: string }>({ belongsTo: 'nobody' })
const folders = defineTable<{ id: string; authorId: string }>({ belongsTo: { authorId: authors } })
const notes = defineTable<Note>({
  belongsTo: { folderId: folders, authorId: authors },
  onDelete: ({ id }) => deleted.push(id),
})

it('deletes a row with any of its declared owners, once, and through several tables', () => {
  const state = createState()
  const [leaving, staying] = [authors(state).add({}), authors(state).add({})]
  const folder = folders(state).add({ authorId: leaving.id })
  // The first note goes with its author, the second with the folder that the author owned, and the
  // third is reached both ways. Its id must still appear once in `deleted`, which works because
  // `delete` ignores a key that is already gone.
  const gone = [
    { authorId: leaving.id },
    { folderId: folder.id, authorId: staying.id },
    { folderId: folder.id, authorId: leaving.id },
  ].map((fields) => notes(state).add(fields).id)
  const kept = notes(state).add({ authorId: staying.id, readerId: leaving.id })

  authors(state).delete(leaving.id)
  expect(notes(state).all()).toEqual([kept])
  // Compares in the order of the ids, as the cascade may reach the notes in another order than
  // they were added.
  expect(deleted.sort()).toEqual(gone)
})

it('keeps the rows of two services apart', () => {
  const [one, other] = [createState(), createState()]
  const { id } = authors(one).add({})
  expect([authors(one).has(id), authors(other).has(id)]).toEqual([true, false])
})

/*
 * Starts each kind of export from a mounted ScoreCard and checks that its loading dialog
 * disappears together with the card.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import ExportSheet from './ExportSheet.vue'
import ScoreCard from './ScoreCard.vue'

it.each(['scores', 'details'] as const)('covers no other page while it exports %s', (choice) => {
  // The request never settles, so the dialog can't close because the export ended; only unmounting
  // is left to remove it.
  stubService(() => new Promise(() => {}))
  const scores = { className: '苹果班', homeworkName: '练习', showsScore: true, rows: [] }
  const card = mount(ScoreCard, { props: { homeworkId: '1', scores } })
  card.getComponent(ExportSheet).vm.$emit(choice)
  expect(dialogs.loading).toBeDefined()
  card.unmount()
  expect(dialogs.loading).toBeUndefined()
})

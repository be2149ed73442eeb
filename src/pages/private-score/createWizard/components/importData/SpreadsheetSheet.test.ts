/*
 * Checks that a picked file, handed over in the launch arguments, waits for the sheet of its own
 * class. Emptied arguments are the sign that a sheet has taken it.
 */
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { launchArguments, setLaunchArguments } from '@/platform/runtime'
import { storedValues, stubService } from '@/testSupport'
import SpreadsheetSheet from './SpreadsheetSheet.vue'

it('imports a file only for the class that it was picked for, after the phone has closed the app', () => {
  vi.useFakeTimers()
  stubService(() => new Promise(() => {}))
  storedValues.set('private_score_excel_import_wechat_pending_5', { classId: '7', time: 5 })
  const data = 'https://oss.example/成绩.xlsx'
  // The `uniCode` 5 matches the end of the stored key, which leads to class '7'.
  setLaunchArguments(JSON.stringify({ uniCode: 5, status: 'success', data }))
  const isTakenFor = (classId: string) => {
    mount(SpreadsheetSheet, { props: { show: false, classId } })
    vi.advanceTimersByTime(10)
    return launchArguments() === ''
  }
  // Class '8' goes first, while the file is still there to be taken wrongly.
  expect([isTakenFor('8'), isTakenFor('7')]).toEqual([false, true])
})

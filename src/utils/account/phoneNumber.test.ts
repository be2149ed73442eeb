/*
 * Checks typed phone numbers through cleaning and validation together, then the masked form.
 */
import { expect, it } from 'vitest'
import { cleanPhoneNumber, maskPhoneNumber, phoneNumberError } from './phoneNumber'

// `86138001380` keeps its 86, because only nine digits follow, and then fails for not starting
// with 1.
it.each([
  ['', '请先输入手机号'],
  ['12345678901', '请输入正确格式的手机号'],
  ['138001380001', '请输入正确格式的手机号'],
  ['+86 138 0013 8000', undefined],
  ['86138001380', '请输入正确格式的手机号'],
])('the phone number "%s"', (typed, fault) => {
  expect(phoneNumberError(cleanPhoneNumber(typed))).toBe(fault)
})

it('masks the middle of a phone number', () => {
  expect(maskPhoneNumber('13812348000')).toBe('138****8000')
})

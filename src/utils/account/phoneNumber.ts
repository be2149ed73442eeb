export const isPhoneNumber = (text: string) => /^1[3456789]\d{9}$/.test(text)

/** The validation message for a phone number; undefined when it is valid. */
export function phoneNumberError(text: string): string | undefined {
  if (!text) return '请先输入手机号'
  return isPhoneNumber(text) ? undefined : '请输入正确格式的手机号'
}

/** Autofill enters the number as "+86 138 0013 8000". */
export const cleanPhoneNumber = (text: string) =>
  text.replace(/\D/g, '').replace(/^86(?=1\d{10}$)/, '')

/** "138****8000" */
export const maskPhoneNumber = (phone: string) => `${phone.slice(0, 3)}****${phone.slice(-4)}`

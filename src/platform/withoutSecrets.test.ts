/*
 * Pins down what is redacted from texts and records, and what has to survive so that a report
 * stays useful. A table pairs texts with their expected results, a nested record shows that fields
 * are judged by name at different depths, and a last test limits the running time.
 */
import { expect, it } from 'vitest'
import { withoutSecrets } from './withoutSecrets'

// In a field only the value goes, with its quotes: `"token":"a\"b"` becomes `"token":***`. A text
// cut off inside a quoted value is hidden to its end.
it.each([
  // Addresses
  ['https://a.cn/x/1?token=abc&id=2 耗时 5ms', 'https://a.cn/x/1 耗时 5ms'],
  ['打开 /pages/h5/h5?toUrl=https%3A%2F%2Fa.cn%3Ftoken%3Dabc', '打开 /pages/h5/h5'],
  ['"https:\\/\\/a.cn\\/x?token=abc"', '"https:\\/\\/a.cn\\/x"'],
  // JSON: the result code stays, a typed or granted code does not
  ['{"code":500,"token":"a\\"b","msg":"忙"}', '{"code":500,"token":***,"msg":"忙"}'],
  ['{"smsCode":"1234","code":"wx.1.2"}', '{"smsCode":***,"code":***}'],
  ['{"newPassword":123456, "phone":"1"}', '{"newPassword":***, "phone":"1"}'],
  [
    '{"signature":{"policy":"e30=","x_oss_date":"1"}}',
    '{"signature":{"policy":***,"x_oss_date":"1"}}',
  ],
  ['{"tokens":["a","b"],"n":1}', '{"tokens":***,"n":1}'],
  ['{"n":1,"token":"cut off he', '{"n":1,"token":***'],
  // JSON inside JSON
  [
    '{"body":"{\\"password\\":\\"a\\\\\\"b\\",\\"code\\":2001}"}',
    '{"body":"{\\"password\\":***,\\"code\\":2001}"}',
  ],
  // Forms, headers, log lines
  [
    'OSSAccessKeyId=LTAI&x-oss-signature=ab%2F&success=200',
    'OSSAccessKeyId=***&x-oss-signature=***&success=200',
  ],
  ['wxCode=1&code=1234', 'wxCode=***&code=***'],
  ['authorization: Bearer abc.def\nx: 1', 'authorization: ***\nx: 1'],
  ["{ security_token: 'a b', accessid: 1 }", '{ security_token: ***, accessid: *** }'],
  ['密码：abc 验证码:1234 x', '密码：*** 验证码:*** x'],
  ['got eyJhbGciOi.eyJzdWIi.c2ln here', 'got *** here'],
  // Nothing to hide
  [
    'Unexpected token < in JSON, statusCode 403, code: 1002',
    'Unexpected token < in JSON, statusCode 403, code: 1002',
  ],
])('%s', (text, clean) => {
  expect(withoutSecrets(text)).toBe(clean)
})

it('cleans whole records', () => {
  // `code` stays as the number 2001 but is hidden as the text '1234'. `securityToken` is replaced
  // whole, whatever its object holds.
  const event = {
    url: 'https://a.cn/x?sign=1',
    headers: { token: 'abc', 'x-client-source': 'app' },
    reply: [{ code: 2001, securityToken: { a: 1 } }, { code: '1234' }],
  }
  expect(withoutSecrets(event)).toEqual({
    url: 'https://a.cn/x',
    headers: { token: '***', 'x-client-source': 'app' },
    reply: [{ code: 2001, securityToken: '***' }, { code: '***' }],
  })
})

it('stays quick on long texts', () => {
  const started = performance.now()
  // Repetition gives the patterns thousands of places to start a match; 'token:"' alone makes a
  // text of 140,000 characters. Work growing with the square of the length would overrun the
  // limit.
  for (const piece of ['a', '/a', '\\"', 'token', 'token:"', 'code:'])
    withoutSecrets(piece.repeat(20_000))
  expect(performance.now() - started).toBeLessThan(1000)
})

// @vitest-environment node
import { resolve } from 'node:path'
import { build, type Rolldown } from 'vite'
import { expect, it } from 'vitest'
import { vantStyles } from './vantStyles'

/** The Vant components that have styles in a build of this code. */
async function styledComponents(code: string) {
  // No such file has to exist: the sample plugin below answers for this path with the code under
  // test.
  const entry = resolve('src/sample.ts')
  const { output } = (await build({
    configFile: false,
    logLevel: 'error',
    plugins: [
      vantStyles,
      {
        name: 'sample',
        enforce: 'pre',
        resolveId: (id) => (id === entry ? id : undefined),
        // The stylesheet of all components comes first, as `vantStyles` should empty it. If it did
        // not, all four names would turn up in every case.
        load: (id) => (id === entry ? `import 'vant/lib/index.css'\n${code}` : undefined),
      },
    ],
    build: { write: false, rolldownOptions: { input: entry } },
  })) as Rolldown.RolldownOutput
  // Scripts count as empty text, so a class name in the code cannot pass for a style.
  const css = output.map((file) => (file.type === 'asset' ? file.source : '')).join('')
  // The brace directly after the name matches the component's own rule in minified CSS, not
  // `.van-rate__item`. The result keeps the order of this list, and so must the expected names.
  return ['rate', 'toast', 'popup', 'calendar'].filter((name) => css.includes(`.van-${name}{`))
}

// Calendar is only ever imported as a type here, which must bring in no styles.
it.each([
  [`import { Rate } from 'vant'; console.log(Rate)`, ['rate']],
  [`import { Rate as VanRate } from 'vant'; console.log(VanRate)`, ['rate']],
  [`import * as vant from 'vant'; console.log(vant.Rate)`, ['rate']],
  [`import { showToast } from 'vant'; showToast('')`, ['toast', 'popup']],
  [`import { Rate, type CalendarInstance } from 'vant'; console.log(Rate)`, ['rate']],
  [`import type { CalendarInstance as Instance } from 'vant'; console.log(1)`, []],
])('%s is built with the styles of %j', async (code, expected) => {
  expect(await styledComponents(code)).toEqual(expected)
})

/**
 * npm run bench                  how fast the built app is, here and on a slow phone
 * npm run bench -- start essay   only these sections: start, essay, size, works, photos,
 *                                classPhotos, passage, sheet, roster, scores, overview, pupils,
 *                                classReport, answer, marks, cards, codes, submissions,
 *                                leaks
 */
import { readdir } from 'node:fs/promises'
import { chromium } from 'playwright-core'
import { build } from 'vite'
import { openFilmCamera } from '@e2e/support/filmCamera'
import { startServer } from '@service/server'
import { answer } from './bench/answer'
import { cards } from './bench/cards'
import { classReport } from './bench/classReport'
import { codes } from './bench/codes'
import { essay } from './bench/essay'
import { leaks } from './bench/leaks'
import { marks } from './bench/marks'
import { overview } from './bench/overview'
import { passage } from './bench/passage'
import { openPhone, slowPhoneDescription } from './bench/phone'
import { classPhotos, photos } from './bench/photos'
import { medians, printFigures, type Figures, type Section } from './bench/section'
import { pupils } from './bench/pupils'
import { roster } from './bench/roster'
import { scores } from './bench/scores'
import { sheet } from './bench/sheet'
import { size } from './bench/size'
import { start } from './bench/start'
import { submissions } from './bench/submissions'
import { works } from './bench/works'
import { provideBrowser } from './browser'

/**
 * The keys are the names accepted on the command line, and their order is the order of a full run.
 */
const sections: Record<string, Section> = {
  start,
  essay,
  size,
  works,
  photos,
  classPhotos,
  passage,
  sheet,
  roster,
  scores,
  overview,
  pupils,
  classReport,
  answer,
  marks,
  cards,
  codes,
  submissions,
  leaks,
}
const named = process.argv.slice(2)
/**
 * `Object.hasOwn` looks at the keys above alone, so a word like `toString`, which each object
 * inherits, counts as unknown too.
 */
const unknown = named.find((name) => !Object.hasOwn(sections, name))
if (unknown) {
  console.error(
    `There is no section "${unknown}". Choose from: ${Object.keys(sections).join(', ')}`,
  )
  // Stops before the build, so a mistyped name costs no time.
  process.exit(1)
}

console.log('Building the app…')
// One build serves all sections: the servers started below deliver it, and `warmUp` reads its
// files from `dist`.
await build({ logLevel: 'error' })
console.log(`Each run starts with an empty cache. The slow phone: ${slowPhoneDescription}.`)
const browser = await chromium.launch({ executablePath: await provideBrowser() })
// Named sections run in the order given; without names, all of them do.
for (const name of named.length ? named : Object.keys(sections)) {
  const section = sections[name]
  console.log(`\n${name}: ${section.description}`)
  const here = await run(section, false)
  // The slow phone is measured second, and not at all for a section that is `fullSpeedOnly`.
  printFigures(section, here, section.fullSpeedOnly ? undefined : await run(section, true))
}
await browser.close()

/**
 * Starts one server with the section's seed and lets all runs share it, while each run gets a
 * phone of its own. What a run changes on the server is therefore still there for the next, and a
 * section with several runs has to put its data right itself, as `codes` does by deleting the
 * registrations.
 */
async function run(section: Section, isSlow: boolean): Promise<Figures> {
  const started = Date.now()
  process.stdout.write(`  measuring ${isSlow ? 'the slow phone' : 'this machine'} `)
  const server = await startServer({ app: 'built', seed: section.seed })
  await warmUp(server.url)
  const camera = section.usesCamera ? await openFilmCamera() : undefined
  const results: Figures[] = []
  // The number of results so far is also the number of the run: five runs are passed 0 to 4.
  while (results.length < section.runs) {
    // A section with a camera runs in the browser that was opened with it, the others in the
    // shared one.
    const phone = await openPhone(camera?.browser ?? browser, server, isSlow)
    results.push(await section.measure({ ...phone, camera }, results.length))
    // Closing the context discards its cache and storage, so nothing is left for the next phone.
    await phone.page.context().close()
    process.stdout.write('.')
  }
  await camera?.close()
  await server.close()
  console.log(` ${Math.round((Date.now() - started) / 1000)} s`)
  return medians(results)
}

/** The server compresses a file when it is first asked for; a real host has done so beforehand. */
async function warmUp(url: string) {
  for (const file of await readdir('dist/assets')) {
    if (!/\.(js|css)$/.test(file)) continue
    // Asks for Brotli, the form that is to be ready before anything is measured.
    const reply = await fetch(`${url}/assets/${file}`, { headers: { 'accept-encoding': 'br' } })
    // Reads the reply to its end, so that the file has been compressed completely.
    await reply.arrayBuffer()
  }
}

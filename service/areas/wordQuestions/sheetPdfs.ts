import { randomBytes } from 'node:crypto'
import type { QuestionPdf } from '@/api/words/questionPdfs'
import type { QuestionZcType } from '@/api/words/zcType'
import { openBrowser } from '@service/core/browser'
import { minute } from '@service/core/clock'
import { Refusal } from '@service/core/http/refusal'
import type { Service } from '@service/core/service'
import { defineValue } from '@service/core/state'
import { addFile } from '@service/core/storage'
import { sessions } from '@service/school/sessions'
import type { WordQuestion } from './records'

/** The app's page that shows a question of this type as a sheet. */
const sheetPages: Partial<Record<QuestionZcType, string>> = {
  PyToWord: 'pages/zc/chinese/pyToWord/showPage',
  WordToPy: 'pages/zc/chinese/pyToWord/showPage',
  TextBlank: 'pages/zc/chinese/textBlank/showPage',
  SceneBlank: 'pages/zc/chinese/scene/showPage',
  TextSceneBlank: 'pages/zc/chinese/scene/showPage',
  EnTranslation: 'pages/zc/english/translation/showPage',
}

/** The questions, the answers, both: the kinds of PDF, each by its number in the request. */
const kinds = [0, 1, 2]

interface Printing {
  /** The storage paths of the PDFs, by kind, once they are made. */
  files?: string[]
  error?: unknown
}

/** By a question's record. Every save replaces the record, and so discards its PDFs. */
const printings = defineValue(() => new WeakMap<object, Printing>())

/** The question's PDF of this kind; starts making it if there is none. */
export function requestPdf(service: Service, question: WordQuestion, kind: number): QuestionPdf {
  const made = printings(service.state).get(question.record) ?? startPrinting(service, question)
  if (made.error) {
    // The next request tries again.
    printings(service.state).delete(question.record)
    throw made.error instanceof Refusal ? made.error : new Refusal(500, 'PDF生成失败，请重试')
  }
  if (!made.files) return { status: 'Making', pdfUrl: null }
  const file = made.files[kind]
  if (!file) throw new Refusal(400, '没有这种PDF')
  return { status: 'Completed', pdfUrl: service.urlOf(file) }
}

export const hasPdf = ({ state }: Pick<Service, 'state'>, { record }: WordQuestion) =>
  Boolean(printings(state).get(record)?.files)

function startPrinting(service: Service, question: WordQuestion): Printing {
  const page = sheetPages[question.type]
  if (!page) throw new Refusal(400, '这类题目没有可打印的页面')
  const printing: Printing = {}
  printings(service.state).set(question.record, printing)
  const address = `${service.urlOf(`/${page}`)}?id=${question.id}&isPrint=true`
  printSheet(service, address, question.teacherId).then(
    (pdfs) => {
      printing.files = pdfs.map((bytes) => addFile(service.state, { bytes }, 'pdf'))
    },
    (error) => {
      console.error(`The PDF of ${address} could not be made:`, error)
      printing.error = error
    },
  )
  return printing
}

/** Opens the sheet as its owner, waits until it says that it is drawn, and prints each kind. */
async function printSheet({ state, clock }: Service, address: string, teacherId: string) {
  const browser = await openBrowser(state)
  // The sheet fills the window. Any wider, and a page of it would be taller than an A4 page.
  const context = await browser.newContext({ viewport: { width: 793, height: 1122 } })
  const token = randomBytes(24).toString('hex')
  const expireTime = clock.now() + 10 * minute
  sessions(state).set(token, { teacherId, expireTime, cid: '' })
  try {
    await context.addInitScript(fillStorage, {
      token,
      expireTime,
      userInfo: { id: teacherId },
      launchConsent: true,
    })
    const page = await context.newPage()
    await page.goto(address)
    await page.locator('#render-complete').waitFor({ state: 'attached', timeout: minute })
    // Not every sheet waits for its fonts.
    await page.waitForLoadState('networkidle')
    const pdfs: Buffer[] = []
    for (const kind of kinds) {
      await page.evaluate(showPart, kind)
      pdfs.push(await page.pdf({ width: '210mm', height: '297mm', printBackground: true }))
    }
    return pdfs
  } finally {
    sessions(state).delete(token)
    await context.close()
  }
}

/** Runs in the browser, before the app. */
function fillStorage(entries: object) {
  for (const [key, value] of Object.entries(entries)) {
    localStorage.setItem(`app:${key}`, JSON.stringify(value))
  }
}

/** Runs in the browser. The questions are known by their ids; what stands beside them is answers. */
function showPart(kind: number) {
  const questions = [...document.querySelectorAll('[id]')].filter(({ id }) =>
    /^(page\d+|a4Page)$/.test(id),
  )
  for (const part of questions[0].parentElement!.children) {
    const isHidden = kind === (questions.includes(part) ? 1 : 0)
    ;(part as HTMLElement).style.display = isHidden ? 'none' : ''
  }
}

import { readFileSync } from 'node:fs'
import { relative } from 'node:path'
import { stripVTControlCharacters } from 'node:util'
import type { JsonTestResults } from 'vitest/reporters'

export interface Results {
  passed: number
  failed: number
  /** The tests that passed only when retried, each with the reason of its first failure. */
  unsteady: string[]
}

/** Reads the report of Vitest's JSON reporter. Without one, nothing has passed. */
export function readResults(reportFile: string): Results {
  const report = readReport(reportFile)
  if (!report) return { passed: 0, failed: 0, unsteady: [] }
  // A file that could not be loaded or set up has failed without a failed test.
  const brokenFiles = report.testResults.filter(
    (file) =>
      file.status === 'failed' && !file.assertionResults.some((it) => it.status === 'failed'),
  )
  // A test keeps the errors of its first try.
  const unsteady = report.testResults.flatMap((file) =>
    file.assertionResults
      .filter((test) => test.status === 'passed' && test.failureMessages?.length)
      .map(
        (test) =>
          `${relative('', file.name)}: ${test.fullName}\n${reasonOf(test.failureMessages![0])}`,
      ),
  )
  return {
    passed: report.numPassedTests,
    failed: report.numFailedTests + brokenFiles.length,
    unsteady,
  }
}

/** The names that are part of no file's path in the report. Vitest ignores them if another matches. */
export function findUnmatched(reportFile: string, names: string[]): string[] {
  const paths = (readReport(reportFile)?.testResults ?? []).map(({ name }) => comparable(name))
  return names.filter((name) => !paths.some((path) => path.includes(comparable(name))))
}

/** Like Vitest's own filter: relative to the project, in any case, without a `:line` at the end. */
const comparable = (path: string) => relative('', path.replace(/:\d+$/, '')).toLowerCase()

function readReport(reportFile: string): JsonTestResults | undefined {
  try {
    return JSON.parse(readFileSync(reportFile, 'utf8'))
  } catch {
    return undefined
  }
}

/** The start of an error's message, and where the project's own code was. */
function reasonOf(stack: string): string {
  const lines = stripVTControlCharacters(stack).split('\n').filter(Boolean)
  const isFrame = (line: string) => /^\s+at /.test(line)
  return [
    ...lines.filter((line) => !isFrame(line)).slice(0, 6),
    ...lines
      .filter((line) => isFrame(line) && !/node_modules|node:|<anonymous>\)/.test(line))
      .slice(0, 3),
  ]
    .map((line) => `    ${line.trim()}`)
    .join('\n')
}

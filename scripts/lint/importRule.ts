import { posix, relative, sep } from 'node:path'
import type { Rule } from 'eslint'
import { boundaryViolation } from './boundaries'

const aliases: Record<string, string> = {
  '@': 'src',
  '@service': 'service',
  '@e2e': 'e2e',
  '@scripts': 'scripts',
}

/** The imported file's path from the project's root; nothing for a package. */
function resolve(specifier: string, from: string): string | undefined {
  const [first, ...rest] = specifier.split('/')
  if (first === '.') return posix.join(posix.dirname(from), ...rest)
  if (first === '') return posix.join(...rest)
  if (Object.hasOwn(aliases, first)) return posix.join(aliases[first], ...rest)
}

/** What the nodes that import something have in common. */
interface ImportNode {
  type: string
  source?: { value?: unknown; quasis?: Array<{ value: { raw: string } }> } | null
  importKind?: string
  exportKind?: string
}

/**
 * Checks every way to import: declarations, re-exports, `import()` and import types. ESLint's own
 * `no-restricted-imports` misses the last two and cannot compare the importer's area with the target's.
 */
export const importRule: Rule.RuleModule = {
  meta: { type: 'problem', schema: [] },
  create(context) {
    const from = relative(context.cwd, context.filename).replaceAll(sep, '/')

    function violation({ type, source, importKind, exportKind }: ImportNode) {
      const specifier = source?.value ?? source?.quasis?.map(({ value }) => value.raw).join('*')
      if (typeof specifier !== 'string') return
      if (specifier.split('/').includes('..')) {
        return 'Imports do not point upward. Use @/, @service/, @e2e/ or @scripts/.'
      }
      const to = resolve(specifier, from)
      const isTypeOnly = type === 'TSImportType' || (importKind ?? exportKind) === 'type'
      return to && boundaryViolation({ from, to, isTypeOnly })
    }

    return {
      'ImportDeclaration, ImportExpression, ExportNamedDeclaration, ExportAllDeclaration, TSImportType'(
        node: Rule.Node,
      ) {
        const message = violation(node as ImportNode)
        if (message) context.report({ node, message })
      },
    }
  },
}

import type { Plugin } from 'vite'

const iconFolder = '@tabler/icons-vue/dist/esm/icons'

/** Loads the icons that a file names, instead of the whole set of 6000. */
export const singleIcons: Plugin = {
  name: 'single-icons',
  transform: (code) =>
    code.replace(/import \{([^}]*)\} from ['"]@tabler\/icons-vue['"]/g, (_, names: string) =>
      names
        .split(',')
        .map((name) => name.trim().split(' as '))
        .filter(([icon]) => icon)
        .map(([icon, alias = icon]) => `import ${alias} from '${iconFolder}/${icon}.mjs'`)
        .join(';'),
    ),
}

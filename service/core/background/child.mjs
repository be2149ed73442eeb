import { register } from 'tsx/esm/api'

const modules = new Map()
let lastLoad = Promise.resolve()

/**
 * TypeScript is compiled only while a module loads, one module at a time. The libraries that its
 * functions load later are plain JavaScript, and passing the largest through tsx takes seconds.
 */
function load(address) {
  if (!modules.has(address)) {
    const loading = lastLoad.then(() => {
      const unregister = register()
      return import(address).finally(unregister)
    })
    modules.set(address, loading)
    lastLoad = loading.catch(() => {})
  }
  return modules.get(address)
}

process.on('message', async ({ id, module, name, input }) => {
  try {
    const functions = await load(module)
    process.send({ id, output: await functions[name](...input) })
  } catch (error) {
    // Sending the error itself would drop its own fields.
    const { code, message, stack } = error
    process.send({ id, error: { code, message, stack } })
  }
})

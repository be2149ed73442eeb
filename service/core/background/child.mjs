import { register } from 'tsx/esm/api'

const unregister = register()
const functions = await import(process.argv[2])
// Libraries that the functions load later are plain JavaScript. To have the largest looked through
// for TypeScript all the same would take seconds.
await unregister()

process.on('message', async ({ id, name, input }) => {
  try {
    process.send({ id, output: await functions[name](...input) })
  } catch (error) {
    // An error's own fields would be lost on the way.
    const { code, message, stack } = error
    process.send({ id, error: { code, message, stack } })
  }
})

import { parentPort, workerData } from 'node:worker_threads'
import { register } from 'tsx/esm/api'

const unregister = register()
const functions = await import(workerData)
// Libraries that the functions load later are plain JavaScript. To have the largest looked through
// for TypeScript all the same would take seconds.
await unregister()

parentPort.on('message', async ({ id, name, input }) => {
  try {
    parentPort.postMessage({ id, output: await functions[name](...input) })
  } catch (error) {
    // An error's own fields would be lost on the way.
    const { code, message, stack } = error
    parentPort.postMessage({ id, error: { code, message, stack } })
  }
})

/*
 * Starts the service from the command line and the environment, then prints where it runs and how
 * to sign in as the sample teacher. The activities are switched on after the start, because the
 * state to change comes from it.
 */
import { marketing } from './areas/home/marketingRoutes'
import { sampleTeacher } from './school/samples'
import { startServer } from './server'

/**
 * An unset or empty PORT gives 5173; if that is taken, the message below proposes 5174.
 */
const port = Number(process.env.PORT || 5173)

try {
  const { url, state } = await startServer({
    port,
    app: process.argv.includes('--built') ? 'built' : 'development',
    separateHosts: process.argv.includes('--separate-hosts'),
    printCodes: true,
  })
  marketing(state).showsActivities = true
  const { phone, password } = sampleTeacher
  console.log(`Gradwyn: ${url}  (sample teacher: phone ${phone}, password ${password})`)
  console.log('This service reads no photo: the scores and comments that it gives are samples.')
} catch (error) {
  const isTaken = (error as NodeJS.ErrnoException).code === 'EADDRINUSE'
  console.error(
    isTaken ? `Port ${port} is in use. Choose another: PORT=${port + 1} npm start` : error,
  )
  process.exit(1)
}

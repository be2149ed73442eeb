/*
 * Registers the dictionary lookup as one area of the service.
 */
import { defineArea } from '@service/school/area'
import { dictionaryRoutes } from './routes'

export default defineArea({
  routes: dictionaryRoutes,
})

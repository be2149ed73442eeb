export { drawCard } from './drawCard'
export { readCard } from './readCard'

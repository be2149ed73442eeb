export { drawOutline } from './outline'
export { drawRemarks } from './remarks'

export { drawPages } from './pdfPages'
export { shrink } from './shrink'
export { readCodes } from './readCodes'
export { splitPage } from './splitPage'

export { drawPages } from './pdfPages'
export { shrink } from './shrink'
export { splitPage } from './splitPage'

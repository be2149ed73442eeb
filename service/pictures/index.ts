export { drawEssay } from './essaySheet'
export { drawPages } from './pdfPages'
export { splitPage } from './splitPage'

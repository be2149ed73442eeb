export { drawPages } from './pdfPages'
export { shrink } from './shrink'
export { findQrCodes } from './qrCode'
export { splitPage } from './splitPage'

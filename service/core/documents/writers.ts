export { archive } from './archive'
export { pdfDocument } from './pdf'
export { spreadsheet } from './spreadsheet'
export { wordDocument } from './word'

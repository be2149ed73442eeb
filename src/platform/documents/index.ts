export { chooseDocuments, type PickedDocument } from './chooseDocuments'
export { fileTypes } from './fileTypes'
export { openDocument } from './openDocument'
export { shareFile, shareLink } from './share'

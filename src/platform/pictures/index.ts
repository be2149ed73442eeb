export { choosePictures, type PickedPicture } from './choose'
export { compressPicture } from './compress'
export { pictureInfo, type PictureInfo } from './info'
export { useThumbnail } from './useThumbnail'

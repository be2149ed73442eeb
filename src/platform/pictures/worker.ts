import { editPicture, type Edit, type Source } from './edit'

export interface Order {
  id: number
  source: Source
  edit: Edit
}

export interface Delivery {
  id: number
  picture?: Blob
  error?: string
}

self.onmessage = async ({ data: { id, source, edit } }: MessageEvent<Order>) => {
  const delivery: Delivery = await editPicture(source, edit).then(
    (picture) => ({ id, picture }),
    (error: Error) => ({ id, error: error.message }),
  )
  self.postMessage(delivery)
}

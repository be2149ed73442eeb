import { editPicture, type Edit, type Source } from './edit'

export interface Order {
  source: Source
  edit: Edit
}

export type Delivery = { picture: Blob } | { error: string }

self.onmessage = async ({ data: { source, edit } }: MessageEvent<Order>) => {
  const delivery: Delivery = await editPicture(source, edit).then(
    (picture) => ({ picture }),
    (error: Error) => ({ error: error.message }),
  )
  self.postMessage(delivery)
}

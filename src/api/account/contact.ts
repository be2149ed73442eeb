import { apiClient } from '@/api/apiClient'

/** The support contact. */
export interface ServiceContact {
  name: string
  /** A QR code that leads to the support staff's chat. */
  imageUrl: string
  description: string
}

declare module '@/api/calls' {
  interface Calls {
    'GET /system/service/getConfig': { reply: ServiceContact }
  }
}

export const getServiceContact = () => apiClient.get('/system/service/getConfig')

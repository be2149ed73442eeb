import { apiClient } from '@/api/apiClient'

/** Whom a teacher can ask for help. */
export interface ServiceContact {
  name: string
  /** A QR code that leads to the support staff's chat. */
  imageUrl: string
  description: string
}

export const getServiceContact = () => apiClient.get<ServiceContact>('/system/service/getConfig')

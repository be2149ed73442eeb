import type { CropMode } from '@/stores/modules/user'
import { apiClient } from '@/api/apiClient'

/** How pictures of essays are cropped, by the teacher or by the service. */
export interface CropSetting {
  cropConfig: CropMode
}

declare module '@/api/calls' {
  interface Calls {
    'GET /user/config/crop': { reply: Partial<CropSetting> }
    'POST /user/config/crop': { again: 'same'; body: CropSetting }
  }
}

export const getCropConfig = () => apiClient.get('/user/config/crop')

export const saveCropConfig = (cropConfig: CropMode) =>
  apiClient.post('/user/config/crop', { cropConfig })

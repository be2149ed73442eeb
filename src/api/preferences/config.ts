import type { CropMode } from '@/stores/modules/user'
import { apiClient } from '@/api/apiClient'

/** How pictures of essays are cropped, by the teacher or by the service. */
export interface CropSetting {
  cropConfig: CropMode
}

export const getCropConfig = () => apiClient.get<Partial<CropSetting>>('/user/config/crop')

export const saveCropConfig = (cropConfig: CropMode) =>
  apiClient.post('/user/config/crop', { cropConfig })

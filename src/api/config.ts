import type { CropMode } from '@/stores/modules/user'
import { apiClient } from './apiClient'

/** How pictures of essays are cropped before they are graded. */
export const getCropConfig = () => apiClient.get<{ cropConfig?: CropMode }>('/user/config/crop')

export const saveCropConfig = (cropConfig: CropMode) =>
  apiClient.post('/user/config/crop', { cropConfig })

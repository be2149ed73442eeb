import { apiClient } from '@/api/apiClient'

/** A picture, a document, a voice recording or a video. */
export type FileKind = 'IMG' | 'FILE' | 'AUDIO' | 'VIDEO'

/** A signed form for uploading one file. It contains a credential: don't store or log it. */
export interface OssPostPolicy {
  /** The file's key in the storage. */
  keyValue: string
  /** Where the form is posted to. */
  uploadUrl: string
  /** Where the file can be read once it is stored. */
  fileUrl: string
  signature: {
    policy: string
    x_oss_signature_version: string
    x_oss_credential: string
    x_oss_date: string
    signature: string
    security_token: string
  }
}

/** A signed address for uploading one file with PUT. */
export interface OssPresignedUrl {
  uploadUrl: string
  contentType: string
  fileUrl: string
}

export interface NewFile {
  fileType: FileKind
  /** The extension, without its dot. */
  suffix: string
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/auth/oss/generate_signature/app': {
      again: 'reads'
      body: NewFile
      reply: OssPostPolicy
    }
    'POST /user/auth/oss/presignUrl/v3': { again: 'reads'; body: NewFile; reply: OssPresignedUrl }
  }
}

export const getUploadForm = (fileType: FileKind, suffix: string) =>
  apiClient.post('/user/auth/oss/generate_signature/app', { fileType, suffix })

export const getUploadAddress = (fileType: 'IMG' | 'FILE', suffix: string) =>
  apiClient.post('/user/auth/oss/presignUrl/v3', { fileType, suffix })

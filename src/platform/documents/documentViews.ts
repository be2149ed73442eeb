/*
 * Picks the viewer for a file by the extension of its name alone, never by its content. Each entry
 * holds a function that imports its component, so choosing a viewer loads nothing yet.
 */
import type { Component } from 'vue'
import { extensionOf } from './fileTypes'

/** The viewer for one file type. Loaded on demand, because some viewers are large. */
interface DocumentView {
  load: () => Promise<{ default: Component }>
  canPrint?: boolean
}

const pdf: DocumentView = { load: () => import('./views/PdfView.vue'), canPrint: true }
const word: DocumentView = { load: () => import('./views/WordView.vue'), canPrint: true }
const text: DocumentView = { load: () => import('./views/TextView.vue'), canPrint: true }
const picture: DocumentView = { load: () => import('./views/PictureView.vue'), canPrint: true }
const webPage: DocumentView = { load: () => import('./views/WebPageView.vue') }
const media: DocumentView = { load: () => import('./views/MediaView.vue') }
const other: DocumentView = { load: () => import('./views/OtherFileView.vue') }

/**
 * Extensions are in lower case and separated by single spaces, as the lookup splits them there.
 */
const views: Array<[DocumentView, extensions: string]> = [
  [pdf, 'pdf'],
  [word, 'docx'],
  [text, 'txt'],
  [picture, 'png jpg jpeg webp gif'],
  [webPage, 'html htm'],
  [media, 'mp3 m4a wav mp4 mov'],
]

export function documentView(name: string): DocumentView {
  const extension = extensionOf(name)
  // Whole extensions are compared: "a.HTM" finds the web page view, while "a.doc" does not match
  // 'docx' and gets `other`, as does a name without an extension.
  return views.find(([, extensions]) => extensions.split(' ').includes(extension))?.[0] ?? other
}

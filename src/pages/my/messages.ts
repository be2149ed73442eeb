export {}

declare module '@/platform/pages/messages' {
  interface PageMessages {
    /** Sent when a rating scheme has been saved. */
    'pages/my/config/index': { sends: { reloadPage: { isReload: true } } }
  }
}

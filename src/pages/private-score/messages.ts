/*
 * Merges into the platform's PageMessages which messages these two pages send, and what each of
 * them carries.
 */
import type { Publication } from './rules/publication'

declare module '@/platform/pages/messages' {
  interface PageMessages {
    'pages/private-score/gradeDetails/index': { sends: { updateData: { name: string } } }
    'pages/private-score/createWizard/index': {
      sends: {
        updateSheet: { name: string }
        /** A sheet has been published. */
        polishWizard: Publication
      }
    }
  }
}

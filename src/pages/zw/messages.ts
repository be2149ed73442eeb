/*
 * Declares, by page path, what each essay page may send to the page that opened it. The event is
 * mostly `reloadPage`, but its payload differs from page to page, so a receiver has to go by the
 * sender's path.
 */
import type {
  CommentField,
  CommentV2,
  PracticeItem,
  StructuredText,
  StructureKey,
} from '@/api/essays/essayResult'

declare module '@/platform/pages/messages' {
  interface PageMessages {
    'pages/zw/index': { sends: { reloadPage: { updateScore: number; answerId: string } } }
    'pages/zw/editDetailComment': {
      /**
       * `field` and `value` are two independent unions: the compiler doesn't check that they
       * belong together, so the sender has to pair them.
       */
      sends: { reloadPage: { field: CommentField; value: CommentV2[CommentField] } }
    }
    'pages/zw/editPolish': { sends: { reloadPage: { type: 'editPolish'; newPolishValue: string } } }
    'pages/zw/editPolishStructure': {
      sends: {
        reloadPage: { type: 'editPolishStructure'; field: StructureKey; value: StructuredText }
      }
    }
    'pages/zw/editPractice': { sends: { reloadPage: PracticeItem[] } }
    /** The payload is the address of the outline's new picture. */
    'pages/zw/editWritingIdea': { sends: { reloadPage: string } }
    'pages/zw/customPolish/index': {
      sends: { reloadPage: { isReload: true }; polishTaskCreated: void }
    }
  }
}

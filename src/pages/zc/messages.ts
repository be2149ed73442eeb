/*
 * Adds the page entries for this group to `PageMessages` by merging into the module's interface,
 * so that code typed against it can check a message's name and payload together. Everything here
 * is a type and nothing remains at run time, so a renamed message must be changed on both sides at
 * once.
 */
import type { Passage, TextBlankQuestion } from '@/api/words/wordQuestions'
import type { HomeworkCounts } from '@/components/tasks/taskMessages'

declare module '@/platform/pages/messages' {
  interface PageMessages {
    'pages/zc/homework/index': { sends: { updateHomeworkItem: HomeworkCounts } }
    'pages/zc/homework/upload': { sends: { reloadPage: { isReload: true } } }
    'pages/zc/homework/gridPaper': { sends: { reloadPage: { isReload: true } } }
    'pages/zc/chinese/submitBatch': {
      receives: {
        /** The batch that further sheets are added to. */
        batchUploadData: {
          questionId: string
          questionType: string
          batchId: string
          quesName: string
        }
      }
    }
    'pages/zc/chinese/submitClass': { sends: { reloadPage: { isReload: true } } }
    'pages/zc/chinese/textBlank/showPage': {
      receives: { acceptTextListData: Array<{ name: string; content: string }> }
    }
    'pages/zc/chinese/scene/showPage': {
      receives: { acceptAiSceneListData: { passages: ScenePassage[]; type: SceneType } }
    }
  }
}

/** A passage as the service generates it. */
export type ScenePassage = Partial<
  Pick<Passage, 'text' | 'titleMark' | 'textMark'> & { name: string }
>
/**
 * `Extract` keeps just those literals that the question type has, so a kind renamed there drops
 * out here and its uses stop compiling.
 */
export type SceneType = Extract<TextBlankQuestion['type'], 'SceneBlank' | 'TextSceneBlank'>

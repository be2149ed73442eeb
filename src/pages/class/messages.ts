import type { HomeworkEdit } from '@/components/tasks/taskMessages'

declare module '@/platform/pages/messages' {
  interface PageMessages {
    'pages/class/zcHomework/index': { sends: { reloadPage: HomeworkEdit } }
  }
}

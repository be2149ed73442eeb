import type { HomeworkCounts } from '@/components/tasks/taskMessages'

declare module '@/platform/pages/messages' {
  interface PageMessages {
    'pages/zc/homework/index': { sends: { updateHomeworkItem: HomeworkCounts } }
  }
}

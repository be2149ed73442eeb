/**
 * Brand colours and others that the product fixes, as lower-case #rrggbb. Text in or on one of them
 * is exempt from the contrast check of the every-page journey.
 */
export const fixedColours: string[] = Object.values({
  tabBarText: ['#a3a1ad'],
  tileBadge: ['#ff3b30'],
  removedAndAddedWords: ['#ef6c00', '#42a5f5'],
  writingCheckLevels: ['#67c23a', '#6f7ad3', '#1989fa', '#e6a23c', '#f56c6c'],
  wordQuestionTypes: ['#f83e3e', '#ffa24c', '#4cacff', '#16dc4e', '#4c6dff'],
  commentNumbers: ['#f42513', '#f3601b', '#fe8f02', '#f5bc0b'],
}).flat()

/**
 * Titles of the four wizard steps, in the order they follow.
 */
export const stepTitles = ['选择班级', '导入成绩', '预览/编辑', '发布设置']

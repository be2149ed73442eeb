/*
 * Chooses the title, landing page and picture with which a task is shared, according to the record
 * the entry carries. Two of the cards are built by exported functions that need only an id and a
 * name or title, so they can be made without a list entry. Entries with none of the records tested
 * here, such as batches and scanned homework, yield undefined.
 */
import { TaskKind } from '@/api/homework/taskKind'
import type { HomeworkTaskItem } from '@/api/homework/tasks'
import type { ShareCard } from '@/utils/sharing/shareMiniProgramCard'

/** The card that invites parents to a task, or undefined where there is nothing to share. */
export function shareCardOf(item: HomeworkTaskItem): ShareCard | undefined {
  const { homeworkInfo, sheetInfo, commentInfo, smartHomeworkInfo, checkinInfo } = item
  if (homeworkInfo) {
    const { id, classId, name } = homeworkInfo
    // The kind decides which picture is used, so it should have been settled from the record's
    // type beforehand, as asClassTask does.
    const isEssay = item.dataType === TaskKind.essayHomework
    return {
      title: `《${name ?? ''}》请提交作文作业`,
      path: `/pages/class/share/homework/index?homeworkId=${id}&classId=${classId}`,
      picture: isEssay ? 'common/xcx-zw/share/zuo_ye.png' : 'xcx/homework/image/zuo_ye.png',
    }
  }
  // Without a class name the title begins with the dash: -考试成绩.
  if (sheetInfo) return scoreSheetCard(sheetInfo.id, `${sheetInfo.className ?? ''}-考试成绩`)
  if (commentInfo) {
    return {
      title: `${commentInfo.className ?? ''}-班级评语`,
      path: `/package/class-comment/shareLanding/index?commentId=${commentInfo.id}`,
      picture: 'xcx/class/image/comment_share.png',
    }
  }
  // Hand-marked and AI-graded homework share this record, so both get the same card.
  if (smartHomeworkInfo) return smartHomeworkCard(smartHomeworkInfo.id, smartHomeworkInfo.name)
  if (checkinInfo) {
    const { id, title } = checkinInfo
    // Encoding keeps characters such as & in a title from ending the query parameter early. The
    // fallback uses ||, so an empty title is replaced as well.
    const encoded = encodeURIComponent(title || '打卡任务')
    return {
      title: `《${title ?? ''}》邀请你来打卡`,
      path: `/package-common/homework/clock/sharePage/index?checkInId=${id}&title=${encoded}`,
      picture: 'xcx/homework/image/checkin-share-image.png',
    }
  }
}

/** For homework that is graded by AI, and for that which the teacher reads herself. */
export const smartHomeworkCard = (id: string, name?: string | null): ShareCard => ({
  title: `《${name ?? ''}》请提交作业`,
  path: `/package-common/homework/common/sharePage/index?homeworkId=${encodeURIComponent(id)}`,
  picture: 'xcx/homework/common/common_share_bg.png',
})

/**
 * The title is used exactly as given, so the caller adds the class name and any suffix.
 */
export const scoreSheetCard = (id: string, title: string): ShareCard => ({
  title,
  path: `/package/private-score/shareLanding/index?sheetId=${id}`,
  picture: 'xcx/class/image/gradeSheet.png',
})

import { shareMiniProgramCard } from '@/utils/sharing/shareMiniProgramCard'

/** Sends the published comments to a WeChat chat, where parents open them. */
export const shareComments = (id: string, className: string) =>
  shareMiniProgramCard({
    title: `${className}-班级评语`,
    path: `/package/class-comment/shareLanding/index?commentId=${id}`,
    picture: 'xcx/class/image/comment_share.png',
  })

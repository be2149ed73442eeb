/*
 * Small helpers for homework and configurable tiles: display names, deadline states, list keys and
 * the launch of a mini program. They tolerate incomplete data by falling back to a default, and a
 * failed launch is logged instead of thrown.
 */
import { toast } from '@/platform/dialogs'
import { MiniProgramVersion, shareServices } from '@/platform/shareServices'
import { parseTime, type TimeValue } from '@/utils/text/time'

const homeworkTypeNames: Record<string, string> = {
  Zw: '作文作业',
  PyToWord: '看拼音写词语',
  Dictation: '词语听写',
  TextWriting: '课文默写',
  EnDictation: '单词听写',
  EnTranslation: '中英互译',
  TextBlank: '课文填空',
  SceneBlank: 'AI情景文字词',
  TextSceneBlank: 'AI情景式默写',
  Math_Calc: '数学口算',
  Biology_Reaction: '生物反应式',
  Chemistry_Equation: '化学方程式',
  Sentence_Translation: '英语句子翻译',
  Eng_Text_Writing: '英语课文默写',
  Word_Single_Choice: '英语单词单选题',
  SmartHomework: 'AI批改作业',
  NormalHomework: '普通作业',
  PrivateScore: '私密成绩',
  Comment: '班级评语',
}

/**
 * An unknown key without a fallback gives 普通作业; an empty fallback skips that default and gives
 * 作文作业.
 */
export const getHomeworkTypeName = (key: string, fallback = homeworkTypeNames.NormalHomework) =>
  homeworkTypeNames[key] || fallback || homeworkTypeNames.Zw

/** Without a deadline, or with one that cannot be read, nothing is late. */
export const deadlineState = (deadline?: TimeValue): 'ear' | 'late' =>
  parseTime(deadline).isBefore(Date.now()) ? 'late' : 'ear'

/** A tile or menu entry that the service configures. */
export interface FunctionItem {
  id?: string | number | null
  jumpType?: string | null
  agentId?: string | number | null
  nativeUrl?: string | null
  customUrl?: string | null
  miniProgramPath?: string | null
}

/** A key for lists of such items, which may come without an id. */
export function buildItemKey(item: FunctionItem, position: number): string {
  // An id of 0 or an empty string counts as missing here.
  if (item.id) return String(item.id)
  const target = item.agentId || item.nativeUrl || item.customUrl || item.miniProgramPath
  // The position keeps items with the same target apart, so such a key changes when the item
  // moves: the third entry of an empty kind gets `item-item-2`.
  return `${item.jumpType || 'item'}-${target || 'item'}-${position}`
}

export async function launchMiniProgram(
  id: string,
  path: string,
  type: number = MiniProgramVersion.released,
): Promise<void> {
  try {
    // A list without this service leads to the toast, whereas a failure to get the list only
    // reaches the console.
    const weixin = (await shareServices()).find((service) => service.id === 'weixin')
    if (weixin) weixin.launchMiniProgram({ id, path, type })
    else toast('请安装微信客户端')
  } catch (error) {
    console.error('分享服务获取失败', error)
  }
}

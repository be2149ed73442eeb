import type { ScoreSetting } from '@/api/smartGrading/smartHomework'

/** How scores can be given, in the order in which they are offered. */
export const scoreSettings: Array<{ value: ScoreSetting; label: string; description: string }> = [
  { value: 'HUNDRED_SCORE', label: '百分制', description: '按满分 100 分折算得分' },
  { value: 'PER_BLANK_SCORE', label: '一空一分', description: '每个空 / 每小题计 1 分' },
  {
    value: 'REFERENCE_SCORE',
    label: '按原图或参考答案给分',
    description: '依据原图或参考答案的评分标准给分',
  },
  { value: 'NO_SCORE', label: '不计分', description: '仅批改对错，不计算分数' },
]

export const defaultScoreSetting: ScoreSetting = 'REFERENCE_SCORE'

/*
 * Holds the catalogue of tools as constants and finds a tool by its id. The categories are for
 * listing; the answer sheets stand apart, so they can be found by id without appearing in a
 * category. Paths stay relative in the constants and become addresses in toItem, which needs the
 * current call for that.
 */
import type { AgentItem } from '@/api/agents/agents'
import type { WithParams } from '@service/core/http/declaredCalls'
import { Refusal } from '@service/core/http/refusal'
import type { Call } from '@service/core/http/router'

interface Agent extends AgentItem {
  id: string
  name: string
}

const webTool = (id: string, name: string, htmlUrl: string): Agent => ({
  id,
  name,
  type: 1,
  htmlUrl,
  isCompatible: true,
  reserveId: id,
})

/**
 * Without pointsCost the field is undefined, as for the notice tool.
 */
const formTool = (id: string, name: string, pointsCost?: number): Agent => ({
  id,
  name,
  type: 0,
  pointsCost,
})

/**
 * These two are constants because the categories list them twice; an edit here changes both
 * places.
 */
const timer = webTool('timer', '课堂计时', '/h5/tools/timer')
const lessonPlan = formTool('lessonPlan', '教案生成', 5)

/** Shown in this order. One tool stands in two categories. */
export const agentCategories: Array<{ name: string; agents: Agent[] }> = [
  {
    name: 'AI教学备课',
    agents: [
      lessonPlan,
      formTool('slides', '课件大纲', 5),
      formTool('exercises', '随堂练习', 2),
      formTool('reading', '阅读理解出题', 2),
    ],
  },
  {
    name: '班级管理',
    agents: [
      formTool('notice', '家长通知'),
      formTool('meeting', '班会方案'),
      timer,
      // Needs a computer.
      { id: 'seats', name: '排座位', type: 1, isCompatible: false },
    ],
  },
  {
    name: '课堂工具',
    agents: [
      timer,
      webTool('answerCards', '答题卡', '/h5/answer-cards'),
      webTool('homeworkStats', '作业统计', '/h5/homework-stats'),
      webTool('decibels', '教室音量', '/h5/tools/decibels?needMic=1&level=60'),
      lessonPlan,
    ],
  },
]

/** What the kinds of answer sheet open, which the app knows by their ids. */
const answerSheets: Agent[] = [
  webTool('2021258258204225537', '填涂答题卡', '/h5/answer-cards'),
  webTool('2068987451238981633', '考试答题卡', '/h5/exam-cards'),
  // Needs the scanner of the classroom's computer.
  { id: '2069002361066954754', name: '展台答题卡', type: 1, isCompatible: false },
].map((agent, index) => ({
  ...agent,
  avatar: `/cdn/xcx/home/image/answer-sheet-icon-0${index + 1}.png`,
}))

/**
 * A tool listed twice is found at its first place, which is the same object. Answers to a form
 * also look up their tool here, so removing a tool makes those fail with 1002 for chats that still
 * name it.
 */
export function findAgent({ params }: WithParams<'id'>): Agent {
  const listed = agentCategories.flatMap(({ agents }) => agents)
  const agent = [...listed, ...answerSheets].find(({ id }) => id === params.id)
  if (!agent) throw new Refusal(1002, '该工具不存在或已下架')
  return agent
}

/**
 * Returns a copy, so the shared constants keep their relative paths. A tool without an avatar gets
 * one by id, such as /cdn/inReplies/agents/timer.svg, and a missing htmlUrl stays missing.
 */
export const toItem = ({ urlOf }: Call, agent: Agent): AgentItem => ({
  ...agent,
  avatar: urlOf(agent.avatar ?? `/cdn/inReplies/agents/${agent.id}.svg`),
  htmlUrl: agent.htmlUrl && urlOf(agent.htmlUrl),
})

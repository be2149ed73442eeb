import type { AgentItem } from '@/api/home/home'
import type { WithParams } from '@service/core/http/declaredCalls'
import { Refusal } from '@service/core/http/refusal'
import { route } from '@service/school/route'

/** AI tools. One without a web page works on the computer only. */
const agents: AgentItem[] = [
  {
    id: 'timer',
    name: '课堂计时',
    htmlUrl: '/h5/tools/timer',
    isCompatible: true,
    reserveId: 'timer',
  },
  { id: 'seats', name: '排座位', isCompatible: false },
]

export const agentRoutes = [
  route('GET', '/user/agent/teaching/agent/detail/:id', (call) => {
    const agent = findAgent(call)
    return { ...agent, htmlUrl: agent.htmlUrl && call.urlOf(agent.htmlUrl) }
  }),

  /** This service doesn't record visits. */
  route('GET', '/user/agent/teaching/agent/visit/:id', (call) => void findAgent(call)),
]

function findAgent({ params }: WithParams<'id'>): AgentItem {
  const agent = agents.find(({ id }) => id === params.id)
  if (!agent) throw new Refusal(1002, '该工具不存在或已下架')
  return agent
}

import type { AgentCategory, AgentItem } from '@/api/agents/agents'

/** A tool may stand in several categories. Its first place counts; one without an id cannot be told apart. */
export function uniqueAgents(categories: AgentCategory[]): AgentItem[] {
  const agents = new Map<string, AgentItem>()
  for (const agent of categories.flatMap(({ agentList }) => agentList ?? [])) {
    if (agent.id && !agents.has(agent.id)) agents.set(agent.id, agent)
  }
  return [...agents.values()]
}

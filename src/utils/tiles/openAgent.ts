import { getAgent, recordAgentVisit, type AgentItem } from '@/api/home/home'
import { hideLoading, showLoading } from '@/platform/dialogs'
import { openPage, topRoute } from '@/platform/pages'

/** Opens an AI tool; `name` is the fallback when its details cannot be loaded. */
export async function openAgent(id: string, name?: string | null): Promise<void> {
  const startedFrom = topRoute()
  const agent = await loadAgent(id)
  // The teacher navigated away during the request.
  if (topRoute() !== startedFrom) return
  if (agent.reserveId) void recordAgentVisit(agent.reserveId).catch(() => {})
  await openPage(agentAddress({ ...agent, name: agent.name || name }))
}

/** Shows a loading indicator only when the request is slow. */
async function loadAgent(id: string): Promise<AgentItem> {
  const notice = setTimeout(() => showLoading('正在打开'), 400)
  try {
    return (await getAgent(id)) ?? {}
  } catch {
    return {}
  } finally {
    clearTimeout(notice)
    hideLoading()
  }
}

/** The page that shows the tool, or the one that says that it needs a computer. */
function agentAddress({ htmlUrl, url, webUrl, isCompatible, name }: AgentItem) {
  const address = htmlUrl || url || webUrl
  return address && isCompatible
    ? `/pages/agent/html/index?htmlUrl=${encodeURIComponent(address)}`
    : `/pages/agent/useOnComputer/index?agentName=${encodeURIComponent(name ?? '')}`
}

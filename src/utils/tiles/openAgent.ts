import { getAgent, recordAgentVisit, type AgentItem } from '@/api/agents/agents'
import { failureCode } from '@/api/failure'
import { hideLoading, showLoading } from '@/platform/dialogs'
import { openPage, topRoute } from '@/platform/pages'
import { useUserStore } from '@/stores/modules/user'

/** Opens an AI tool; `name` is the fallback when its details cannot be loaded. */
export async function openAgent(id: string, name?: string | null): Promise<void> {
  const startedFrom = topRoute()
  const agent = await loadAgent(id).catch((error) => {
    // A lost connection does not mean that the tool needs a computer.
    if (failureCode(error) === undefined) throw error
    return {} as AgentItem
  })
  // During the request, the teacher has left the page or her session has ended.
  if (topRoute() !== startedFrom || !useUserStore().isLogin) return
  if (agent.reserveId) void recordAgentVisit(agent.reserveId).catch(() => {})
  await openPage(agentAddress({ ...agent, name: agent.name || name }))
}

/** Shows a loading indicator only when the request is slow. */
export async function loadAgent(id: string): Promise<AgentItem> {
  const notice = setTimeout(() => showLoading('正在打开'), 400)
  try {
    return (await getAgent(id)) ?? {}
  } finally {
    clearTimeout(notice)
    hideLoading()
  }
}

/** The page that shows the tool, or the one that says that it needs a computer. */
export function agentAddress({ htmlUrl, url, webUrl, isCompatible, name }: AgentItem) {
  const address = htmlUrl || url || webUrl
  return address && isCompatible
    ? (`/pages/agent/html/index?htmlUrl=${encodeURIComponent(address)}` as const)
    : (`/pages/agent/useOnComputer/index?agentName=${encodeURIComponent(name ?? '')}` as const)
}

/** Opens a tool from a list, which already has its details. */
export async function openAgentItem(agent: AgentItem): Promise<void> {
  const user = useUserStore()
  if (!user.isLogin) return user.logout()
  if (agent.type !== 1) return void (await openPage(`/pages/agent/form?id=${agent.id}`))
  if (agent.isCompatible && agent.reserveId) recordAgentVisit(agent.reserveId).catch(() => {})
  await openPage(agentAddress(agent))
}

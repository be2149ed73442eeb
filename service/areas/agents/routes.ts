/*
 * Lists the agents by category, describes one with its form, and pages through or deletes a
 * teacher's chats. Agents come from a fixed catalogue, chats from the table in the state, and the
 * history joins the two by `agentId`. `toItem` shapes an agent for the client in the list, the
 * detail and the history.
 */
import { text } from '@service/core/http/fields'
import { latestFirst, pageOf } from '@service/core/paging'
import { route } from '@service/school/route'
import { agentCategories, findAgent, toItem } from './agents'
import { chats, findChat } from './chats'
import { formOf } from './forms'

const path = '/user/agent/teaching'

export const agentRoutes = [
  route('POST', `${path}/list`, (call) => {
    // An empty keyword is part of every name, so it lists all agents; categories left without a
    // match are dropped.
    const keyword = text(call.body.name).trim().toLowerCase()
    return agentCategories
      .map(({ name, agents }) => ({
        name,
        agentList: agents
          .filter((agent) => agent.name.toLowerCase().includes(keyword))
          .map((agent) => toItem(call, agent)),
      }))
      .filter(({ agentList }) => agentList.length)
  }),

  route('GET', `${path}/category/list`, () => agentCategories.map(({ name }) => ({ name }))),

  route('GET', `${path}/agent/detail/:id`, (call) => {
    const agent = findAgent(call)
    // Agents of type 1 have no form to fill, and null tells the client so.
    return { ...toItem(call, agent), form: agent.type === 1 ? null : formOf(agent.id) }
  }),

  /** This service doesn't record visits. */
  route('GET', `${path}/agent/visit/:id`, (call) => void findAgent(call)),

  route('POST', `${path}/chat/page`, (call) => {
    // Filters run before sorting and paging, so the page's figures count only this teacher's
    // matching chats.
    const title = text(call.body.title).trim().toLowerCase()
    const found = chats(call.state)
      .filter((chat) => chat.teacherId === call.teacher.id)
      .filter((chat) => chat.title.toLowerCase().includes(title))
      .sort(latestFirst)
    const { records, ...page } = pageOf(found, call.body)
    return {
      ...page,
      records: records.map(({ id, agentId, title, firstMsg, createTime }) => {
        // `findAgent` reads its id from `params`, so the stored `agentId` is wrapped to look like
        // a call.
        const agent = toItem(call, findAgent({ params: { id: agentId } }))
        const { name, type, isCompatible, htmlUrl } = agent
        return { id, title, firstMsg, createTime, name, agentType: type, isCompatible, htmlUrl }
      }),
    }
  }),

  route('POST', `${path}/delete/:id`, (call) => {
    // Refuses another teacher's chat before anything is deleted. The delete itself also closes the
    // chat's sockets, through the table's `onDelete`.
    const chat = findChat(call, call.params.id)
    chats(call.state).delete(chat.id)
  }),
]

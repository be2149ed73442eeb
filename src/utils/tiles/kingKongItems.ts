import type { KingKongCategory, KingKongItem, KingKongReply } from '@/api/home/home'
import type { Identity } from '@/api/account/identity'

/** The identity by which the service's tiles are filtered. */

type Whom = Partial<Identity> | null

/** Without an identity, every tile matches. */
const matchesRole = ({ role }: { role?: string | null }, whom: Whom) =>
  !role || !whom?.role || role === whom.role

const matchesStage = ({ stage }: KingKongItem, whom: Whom) =>
  !stage?.length || !whom?.stage || stage.includes(whom.stage)

export const matchesIdentity = (item: KingKongItem, whom: Whom) =>
  matchesRole(item, whom) && matchesStage(item, whom)

export function itemsFor(reply: KingKongReply | undefined, whom: Whom): KingKongItem[] {
  const items = Array.isArray(reply) ? reply : reply?.data
  return Array.isArray(items) ? items.filter((item) => matchesIdentity(item, whom)) : []
}

/** A block is filtered by role as a whole, and its entries by stage. */
export function blockFor(
  categories: KingKongCategory[],
  name: string,
  whom: Whom,
): KingKongCategory | undefined {
  const block = categories.find(
    (category) =>
      category.name === name && category.categoryType === 'Manual' && matchesRole(category, whom),
  )
  const items = block?.funcConfigItems ?? []
  return block && { ...block, funcConfigItems: items.filter((item) => matchesStage(item, whom)) }
}

export const inOrder = (items: KingKongItem[]) =>
  [...items].sort((one, other) => (one.sort ?? 0) - (other.sort ?? 0))

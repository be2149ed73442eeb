/*
 * Decides which of the service's tiles an audience sees, and in what order. A filter excludes a
 * tile only when both sides name a value, so missing data shows more rather than less. Sorting is
 * a separate step that callers apply to the filtered list.
 */
import type { KingKongCategory, KingKongItem, KingKongReply } from '@/api/home/home'
import type { Identity } from '@/api/account/identity'

/** The identity by which the service's tiles are filtered. */

type Audience = Partial<Identity> | null

/** Without an identity, every tile matches. */
const matchesRole = ({ role }: { role?: string | null }, audience: Audience) =>
  !role || !audience?.role || role === audience.role

const matchesStage = ({ stage }: KingKongItem, audience: Audience) =>
  !stage?.length || !audience?.stage || stage.includes(audience.stage)

export const matchesIdentity = (item: KingKongItem, audience: Audience) =>
  matchesRole(item, audience) && matchesStage(item, audience)

export function itemsFor(reply: KingKongReply | undefined, audience: Audience): KingKongItem[] {
  // An error reply or a null `data` ends as an empty list.
  const items = Array.isArray(reply) ? reply : reply?.data
  return Array.isArray(items) ? items.filter((item) => matchesIdentity(item, audience)) : []
}

/** A block is filtered by role as a whole, and its entries by stage. */
export function blockFor(
  categories: KingKongCategory[],
  name: string,
  audience: Audience,
): KingKongCategory | undefined {
  const block = categories.find(
    (category) =>
      category.name === name &&
      category.categoryType === 'Manual' &&
      matchesRole(category, audience),
  )
  // This also covers a block that was not found; `block &&` then returns undefined.
  const items = block?.funcConfigItems ?? []
  return (
    block && { ...block, funcConfigItems: items.filter((item) => matchesStage(item, audience)) }
  )
}

/**
 * Copies first, because `sort` works in place and would change the caller's list.
 */
export const inOrder = (items: KingKongItem[]) =>
  [...items].sort((one, other) => (one.sort ?? 0) - (other.sort ?? 0))

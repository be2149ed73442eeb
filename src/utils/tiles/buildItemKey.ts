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
  if (item.id) return String(item.id)
  const target = item.agentId || item.nativeUrl || item.customUrl || item.miniProgramPath
  return `${item.jumpType || 'item'}-${target || 'item'}-${position}`
}

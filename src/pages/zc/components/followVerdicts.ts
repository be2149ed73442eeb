import { onScopeDispose } from 'vue'
import type {} from '@/api/words/wordResults'
import { appEvents } from '@/platform/appEvents'
import { onPageReturn } from '@/platform/pages'

/**
 * For figures of graded sheets: they load again after a correction, and when the page returns, as
 * more sheets may be graded by then.
 */
export function followVerdicts(reload: () => unknown) {
  onScopeDispose(appEvents.on('wordVerdictsChanged', reload))
  onPageReturn(reload)
}

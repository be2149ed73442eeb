import { IconUsers } from '@tabler/icons-vue'
import { openPage } from '@/platform/pages'
import type { ClassAction } from './ActionBar.vue'

/** Opens the settings of the class, and tells when its pupils have changed. */
export const rosterAction = (classId: () => string, changed: () => unknown): ClassAction => ({
  name: '班级花名册',
  icon: IconUsers,
  run: () =>
    openPage(`/pages/class/classAdmin/index?classId=${classId()}`, {
      on: {
        reload: ({ isReload }) => isReload && changed(),
        updateClassInfo: changed,
      },
    }),
})

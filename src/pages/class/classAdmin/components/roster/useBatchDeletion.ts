/*
 * Holds whether the mode is on and which pupils are chosen, and deletes those pupils in one
 * request after a confirmation. The choice is read through `useChosenPupils`, so its length can
 * shrink whenever the roster loads again. Both entering and leaving the mode empty it.
 */
import { computed, reactive, ref } from 'vue'
import { deletePupils } from '@/api/classes/pupils'
import { failureMessage } from '@/api/failure'
import { askModal, toast, withLoading } from '@/platform/dialogs'
import { useBackButton } from '@/platform/pages'
import { toggled } from '@/utils/lists/toggled'
import { useChosenPupils } from './useChosenPupils'
import type { Roster } from './useRoster'

/** The mode in which taps on the roster choose pupils to be deleted together. */
export function useBatchDeletion(roster: Roster) {
  const isOn = ref(false)
  const chosen = useChosenPupils(roster)
  // Without the first condition an empty roster would count as all chosen, because 0 equals 0.
  const areAllChosen = computed(
    () => chosen.value.length > 0 && chosen.value.length === roster.pupils.length,
  )

  function turn(on: boolean) {
    chosen.value = []
    isOn.value = on
  }
  useBackButton(
    () => isOn.value,
    () => turn(false),
  )

  async function deleteChosen() {
    if (!chosen.value.length) return toast('请至少选择一名学生')
    const answer = await askModal({
      title: '确认批量删除？',
      content: `已选择${chosen.value.length}名学生，其全部作业、成绩和家长绑定也将被删除，删除后不可恢复。`,
      confirmText: '确认删除',
      danger: true,
    })
    // The choice is counted again because its pupils may have left the roster while the question
    // was open.
    if (answer !== 'confirmed' || !chosen.value.length) return
    const request = withLoading('删除中...', () => deletePupils(roster.classId, chosen.value))
    // Empties the choice that the request reads, so it has to come after the request.
    turn(false)
    // Both outcomes become a message, so a failed request still reaches the reload below.
    const message = await request.then(
      (reply) => (reply === false ? '批量删除学生失败，请稍后重试！' : '批量删除学生成功！'),
      (error) => failureMessage(error, '批量删除学生出错了，请稍后重试！'),
    )
    toast(message)
    await roster.load(true)
  }

  return reactive({
    isOn,
    chosen,
    areAllChosen,
    start: () => turn(true),
    stop: () => turn(false),
    toggle: (id: string) => (chosen.value = toggled(chosen.value, id)),
    toggleAll: () => (chosen.value = areAllChosen.value ? [] : roster.pupils.map(({ id }) => id)),
    deleteChosen,
  })
}

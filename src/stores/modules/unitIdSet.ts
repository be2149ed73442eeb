import { defineStore } from 'pinia'
import { ref } from 'vue'
import { deviceKey } from '@/platform/storage'

const unitIdsKey = deviceKey<string[]>('unitIdSet')

/** What an English dictation was last made from: the ids of textbook units, or one text of words. */
export const useUnitIdSetStore = defineStore('unitIdSet', () => {
  const data = ref(unitIdsKey.get() ?? [])

  async function setData(list: string[]) {
    data.value = list
    unitIdsKey.set(list)
  }
  const getData = async () => data.value
  const deleteData = (entry: string) => setData(data.value.filter((other) => other !== entry))

  return { data, setData, getData, deleteData }
})

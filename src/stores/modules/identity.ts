import { defineStore } from 'pinia'
import { computed, ref } from 'vue'
import {
  getIdentity,
  getStages,
  getSubjects,
  saveIdentity,
  type Identity,
  type IdentityOption,
} from '@/api/account/identity'
import { isNothingFound } from '@/api/failure'
import { deviceKey, userKey } from '@/platform/storage'
import { userInfoKey } from '@/utils/account/sessionKeys'

const identityKey = deviceKey<Identity>('user_current_identity')
/** The id of the teacher who chose it. The next one on this phone sees it, but it isn't hers. */
const chosenByKey = deviceKey<string>('identityChosenBy')
const teacherId = () => String(userInfoKey.get()?.id ?? '')
/**
 * The account's identity could not be read at sign-in, so this phone's must not replace it unseen.
 * Ends when it has been read, or when the teacher chooses one.
 */
const unreadKey = userKey<true>('identityUnread')
/** Stages for which no subject is chosen. */
const noSubjectStages = ['KINDERGARTEN', 'VOCATIONAL']

const withRole = (identity: Identity): Identity => ({
  ...identity,
  role: identity.role || 'TEACHER',
})

/** An option without a label could neither be shown nor chosen. */
const labelled = (options: IdentityOption[]) =>
  options.flatMap(({ label, ...option }) => (label ? [{ ...option, label }] : []))

/** What the teacher teaches. Stored per device, so it survives signing out. */
export const useIdentityStore = defineStore('identity', () => {
  const stored = identityKey.get()
  const currentIdentity = ref<Identity | null>(stored ? withRole(stored) : null)
  const stageOptions = ref<ReturnType<typeof labelled>>([])
  /** Subjects of the stage last requested. */
  const subjectOptions = ref<ReturnType<typeof labelled>>([])

  const showSubjectOptions = (stage: string) => !noSubjectStages.includes(stage)
  const hasIdentity = computed(() => currentIdentity.value !== null)
  const isGradingMode = computed(() =>
    ['Chinese', 'English'].includes(currentIdentity.value?.subject ?? ''),
  )
  const identityLabel = computed(() => {
    if (!currentIdentity.value) return ''
    const { stage, subject, role } = currentIdentity.value
    if (stage === 'KINDERGARTEN') return '幼儿园'
    if (stage === 'VOCATIONAL') return '大学'
    if (subject === 'Other') return '其他'
    if (role === 'PARENT') return '家长'
    const option = subjectOptions.value.find(({ value }) => value === subject)
    return option ? `${option.label}老师` : ''
  })

  function setIdentity(identity: Identity) {
    currentIdentity.value = withRole(identity)
    identityKey.set(identity)
    chosenByKey.set(teacherId())
    unreadKey.remove()
  }

  function clearIdentity() {
    currentIdentity.value = null
    identityKey.remove()
  }

  /** Loads the identity from the service. Only 'none' means that the service has no identity. */
  async function syncFromServer(): Promise<'synced' | 'none' | 'failed'> {
    // Set beforehand: the app may be closed, or show its home tab, before the reply arrives.
    unreadKey.set(true)
    const outcome = await readFromServer()
    if (outcome !== 'failed') unreadKey.remove()
    return outcome
  }

  async function readFromServer() {
    try {
      const { stage, subject, role } = (await getIdentity()) ?? {}
      if (!subject) return 'none'
      setIdentity({ stage: stage ?? '', subject, role })
      return 'synced'
    } catch (error) {
      if (isNothingFound(error)) return 'none'
      console.error('同步身份失败', error)
      return 'failed'
    }
  }

  async function syncToServer(): Promise<boolean> {
    const isHers = (chosenByKey.get() || teacherId()) === teacherId()
    if (!currentIdentity.value || unreadKey.get() || !isHers) return false
    const { stage, subject, role } = currentIdentity.value
    try {
      await saveIdentity({ stage, subject, role })
      chosenByKey.set(teacherId())
      return true
    } catch (error) {
      console.error('上传身份失败', error)
      return false
    }
  }

  async function getStageOptions() {
    try {
      const stages = await getStages()
      if (Array.isArray(stages)) stageOptions.value = labelled(stages)
    } catch (error) {
      console.error('获取学段失败', error)
    }
  }

  let requestedStage = ''
  async function getSubjectListByStage(stage: string) {
    requestedStage = stage
    try {
      const subjects = await getSubjects(stage)
      if (stage !== requestedStage || !Array.isArray(subjects)) return
      subjectOptions.value = labelled(subjects)
    } catch (error) {
      console.error('获取学科失败', error)
    }
  }

  return {
    currentIdentity,
    stageOptions,
    subjectOptions,
    noSubjectStages,
    showSubjectOptions,
    hasIdentity,
    identityLabel,
    isGradingMode,
    setIdentity,
    clearIdentity,
    syncFromServer,
    syncToServer,
    getStageOptions,
    getSubjectListByStage,
  }
})

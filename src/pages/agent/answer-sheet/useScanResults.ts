import { computed, onScopeDispose, reactive, ref, shallowRef, watch, type Ref } from 'vue'
import { saveExamTemplate, type Answers, type StoredScan } from '@/api/answerCards/answerSheets'
import type { ClassRecord } from '@/api/classes/classes'
import { createQueue } from '@/platform/createQueue'
import { askModal, chooseAction, toast, withLoading, type Menu } from '@/platform/dialogs'
import { vibrateLong } from '@/platform/vibration'
import { useMomentary } from '@/utils/page/useMomentary'
import { pauseBefore, waitsForNetwork } from './retries'
import { findOwners, pupilLabel, type ScanRosterEntry } from './roster'
import { saveCorrection, saveScanResult } from './saveScanResult'
import {
  isAskedBefore,
  isCurrentResult,
  lastSeen,
  listedCards,
  markFiled,
  ownedBy,
  recognizedCard,
  storedCards,
  type ScannedCard,
} from './scannedCards'
import { conflictQuestion } from './scoreConflict'
import type { SheetExam } from './sheetExam'
import type { RecognizeReply, ScanSource } from './useRecognitionQueue'

/** What became of the last photo: the card, or why there is none. A failed camera leaves the card. */
export interface ScanNotice {
  card?: ScannedCard
  failure?: string
}

const noticeTime = 3000
/** A card that the automatic scan takes again within this time is filed without a word. */
const silentRepeatTime = 8000

/**
 * Files each card under its pupil. Where several pupils have its number, or the service has another
 * result, the teacher decides.
 */
export function useScanResults(
  exam: Ref<SheetExam | undefined>,
  roster: Ref<ScanRosterEntry[]>,
  classList: Ref<ClassRecord[]>,
  history: Ref<StoredScan[]>,
  voice: { announceScore(score: number): void; announceFailure(): void },
) {
  const cards = ref<ScannedCard[]>([])
  let lastPlace = 0
  watch(history, (records) => cards.value.push(...storedCards(records)))
  const scannedList = computed(() => listedCards(cards.value))
  const saving = computed(() => cards.value.filter(({ state }) => state === 'saving').length)
  /** Cards about which the teacher is asked. */
  const conflicts = computed(() =>
    cards.value.filter(({ state }) => state === 'conflict' || state === 'shared'),
  )

  /** Of the last photo; stays when its notice has gone. */
  const outcome = shallowRef<ScanNotice>()
  const { current: isNew, show: showForAWhile } = useMomentary<boolean>(noticeTime)
  const notice = computed(() => (isNew.value ? outcome.value : undefined))
  let hasLeft = false
  onScopeDispose(() => (hasLeft = true))

  /** What is sent about one pupil arrives in the order in which it was asked for. */
  const queues = new Map<string, ReturnType<typeof createQueue>>()
  function inTurn<T>({ key }: ScannedCard, send: () => Promise<T>): Promise<T> {
    const queue = queues.get(key) ?? createQueue()
    queues.set(key, queue)
    return queue(send)
  }

  /** Marks the card in its turn: a correction that waits behind it must know of it. */
  const save = (card: ScannedCard, conflictCheck = true) =>
    inTurn(card, async () => {
      const result = await saveScanResult(exam.value!.id, card, conflictCheck)
      if (!result.saved) return result
      markFiled(card, result.saved)
      // It has replaced whatever the service had of the pupil.
      if (!conflictCheck) card.place = lastPlace += 1
      return result
    })

  function show(next: ScanNotice) {
    outcome.value = next
    showForAWhile(true)
  }

  function showScanFailure(failure: string) {
    show({ failure })
    voice.announceFailure()
  }

  /** Nothing is spoken: no card has to be taken again, or she has just tapped the shutter. */
  const showInPassing = (failure: string) => show({ ...outcome.value, failure })

  async function handleRecognizeResult(reply: RecognizeReply, source: ScanSource) {
    const { code, data, message } = reply
    if (code !== 200 || !data) return showScanFailure(message || '未识别')
    const found = findOwners(data.studentNo, roster.value)
    if ('failure' in found) return showScanFailure(found.failure)
    const [{ studentNo }, ...others] = found.owners
    const owner = others.length ? { studentNo } : found.owners[0]

    const card = reactive(recognizedCard(data, owner, (lastPlace += 1)))
    const isRepeat = card.time - lastSeen(cards.value, card.key) < silentRepeatTime
    cards.value.push(card)
    if (data.templateImageUrl) {
      saveExamTemplate(exam.value!.id, data.templateImageUrl).catch(console.warn)
    }
    if (others.length) ask(card, { state: 'shared' })
    else await file(card, source === 'auto' && isRepeat)
  }

  async function file(card: ScannedCard, isSilent: boolean) {
    const { saved, conflict } = await saveUntilAnswered(card)
    // Nobody is there to answer, or to take another photo.
    if (hasLeft) return
    if (conflict) return raise(card, conflict)
    if (!saved) {
      remove(card)
      return showScanFailure(`${card.name || card.studentNo} 入库失败，请重拍`)
    }
    if (isSilent) return
    show({ card })
    voice.announceScore(card.score ?? 0)
  }

  /** It waits out of turn: the pupil's other cards can be corrected, and replace results, meanwhile. */
  async function saveUntilAnswered(card: ScannedCard) {
    let result = await save(card)
    for (let retry = 1; result.isUnanswered && !hasLeft; retry += 1) {
      showInPassing(waitsForNetwork)
      await pauseBefore(retry)
      result = await save(card)
    }
    return result
  }

  const remove = ({ place }: ScannedCard) =>
    (cards.value = cards.value.filter((card) => card.place !== place))

  function raise(card: ScannedCard, conflict: ScannedCard['conflict']) {
    if (isAskedBefore(cards.value, card)) remove(card)
    else ask(card, { state: 'conflict', conflict })
  }

  function ask(card: ScannedCard, question: Pick<ScannedCard, 'state' | 'conflict'>) {
    Object.assign(card, question)
    vibrateLong()
    void showNextConflict()
  }

  let isAsking = false
  /** Asks about one card after the other. One whose question she dismisses goes on waiting. */
  async function showNextConflict() {
    if (isAsking) return
    isAsking = true
    while (conflicts.value.length && !hasLeft) {
      const [card] = conflicts.value
      const isAnswered = await (card.state === 'shared' ? chooseOwner(card) : chooseResult(card))
      if (!isAnswered) break
    }
    isAsking = false
  }

  async function chooseResult(card: ScannedCard) {
    const answer = await askModal(conflictQuestion(card, conflicts.value.length - 1))
    if (answer === 'refused') card.state = 'kept'
    else if (answer === 'confirmed') await overwrite(card)
    return answer !== 'dismissed'
  }

  async function chooseOwner(card: ScannedCard) {
    const { studentNo } = card
    const owners = roster.value.filter((pupil) => pupil.studentNo === studentNo)
    const menu: Menu = {}
    for (const owner of owners) {
      menu[pupilLabel(owner, exam.value!.classIds, classList.value)] = () => {
        Object.assign(card, ownedBy(owner), { state: 'saving' })
        void file(card, false)
      }
    }
    menu['都不是，重新拍摄'] = () => remove(card)
    await chooseAction(menu, `${owners.length}名学生的考号都是${studentNo}，这是谁的答题卡？`)
    return !conflicts.value.includes(card)
  }

  async function overwrite(card: ScannedCard) {
    const { saved } = await withLoading('保存中', () => save(card, false))
    if (!saved) return toast('覆盖失败，请检查网络后重试')
    card.time = Date.now()
    show({ card })
    // What was decided or asked about the pupil's other cards concerned the result that is gone.
    const others = cards.value.filter(({ key }) => key === card.key)
    for (const other of others.filter(({ state }) => state === 'kept')) remove(other)
    for (const other of others.filter(({ state }) => state === 'conflict')) {
      other.state = 'saving'
      void file(other, true)
    }
  }

  /** Rejects when the service has not taken the correction. */
  function correct(card: ScannedCard, answers: Answers): Promise<void> {
    return inTurn(card, async () => {
      if (!isCurrentResult(cards.value, card)) {
        throw { msg: '该学生的答题卡已重新扫描，请核对后再修正' }
      }
      card.state = 'saving'
      try {
        Object.assign(card, await saveCorrection(exam.value!.id, card, answers))
      } finally {
        card.state = 'filed'
      }
    })
  }

  return {
    scannedList,
    saving,
    conflicts,
    notice,
    outcome,
    handleRecognizeResult,
    showScanFailure,
    showInPassing,
    showNextConflict,
    correct,
  }
}

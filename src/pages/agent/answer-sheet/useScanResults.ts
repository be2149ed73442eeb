import { computed, onScopeDispose, reactive, ref, shallowRef, watch, type Ref } from 'vue'
import { saveExamTemplate, type Answers, type StoredScan } from '@/api/answerCards/answerSheets'
import { createQueue } from '@/platform/createQueue'
import { askModal, toast, withLoading } from '@/platform/dialogs'
import { vibrateLong } from '@/platform/vibration'
import { useMomentary } from '@/utils/page/useMomentary'
import { answerSignature } from './answers'
import { pauseBefore, waitsForNetwork } from './retries'
import { findOwner, type ScanRosterEntry } from './roster'
import { saveCorrection, saveScanResult } from './saveScanResult'
import {
  currentResult,
  isAskedBefore,
  lastSeen,
  listedCards,
  markFiled,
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

/** Files each card under its pupil. Where the service has another result, the teacher decides. */
export function useScanResults(
  exam: Ref<SheetExam | undefined>,
  roster: Ref<ScanRosterEntry[]>,
  history: Ref<StoredScan[]>,
  voice: { announceScore(score: number): void; announceFailure(): void },
) {
  const cards = ref<ScannedCard[]>([])
  let lastPlace = 0
  watch(history, (records) => cards.value.push(...storedCards(records)))
  const scannedList = computed(() => listedCards(cards.value))
  const saving = computed(() => cards.value.filter(({ state }) => state === 'saving').length)
  /** Cards about which the teacher is asked. */
  const conflicts = computed(() => cards.value.filter(({ state }) => state === 'conflict'))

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
    const found = findOwner(data.studentNo, roster.value)
    if ('failure' in found) return showScanFailure(found.failure)

    const card = reactive(recognizedCard(data, found.owner, (lastPlace += 1)))
    const isRepeat = card.time - lastSeen(cards.value, card.key) < silentRepeatTime
    cards.value.push(card)
    if (data.templateImageUrl) {
      saveExamTemplate(exam.value!.id, data.templateImageUrl).catch(console.warn)
    }
    await file(card, source === 'auto' && isRepeat)
  }

  async function file(card: ScannedCard, isSilent: boolean) {
    const { saved, conflict } = await saveUntilAnswered(card)
    const failure = `${card.name || card.studentNo} 入库失败，请重拍`
    // Nobody is there to answer.
    if (hasLeft) return saved || toast(failure)
    if (conflict) return raise(card, conflict)
    if (!saved) {
      remove(card)
      return showScanFailure(failure)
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
    if (isAskedBefore(cards.value, card)) return remove(card)
    Object.assign(card, { state: 'conflict', conflict })
    vibrateLong()
    void showNextConflict()
  }

  let isAsking = false
  /** Asks about one card after the other. One whose question she dismisses goes on waiting. */
  async function showNextConflict() {
    if (isAsking) return
    isAsking = true
    while (conflicts.value.length && !hasLeft) {
      if (!(await chooseResult(conflicts.value[0]))) break
    }
    isAsking = false
  }

  async function chooseResult(card: ScannedCard) {
    const answer = await askModal(conflictQuestion(card, conflicts.value.length - 1))
    if (answer === 'refused') card.state = 'kept'
    else if (answer === 'confirmed') await overwrite(card)
    return answer !== 'dismissed'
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
      // The same card may have come before the camera again meanwhile.
      const current = currentResult(cards.value, card.key)
      if (!current || answerSignature(current.answers) !== answerSignature(card.answers)) {
        throw { msg: '该学生的答题卡已重新扫描，请核对后再修正' }
      }
      const misread: ScannedCard = { ...current, state: 'kept', place: (lastPlace += 1) }
      current.state = 'saving'
      try {
        Object.assign(current, await saveCorrection(exam.value!.id, current, answers))
        // Read like this again, it is no news.
        cards.value.push(misread)
      } finally {
        current.state = 'filed'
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

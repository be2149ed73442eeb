import {
  computed,
  onScopeDispose,
  shallowRef,
  toValue,
  watch,
  type MaybeRefOrGetter,
  type Ref,
} from 'vue'
import type { AnswerImage, UploadWorkItem } from '@/api/essays/essays'
import { isReplyLost } from '@/api/failure'
import { askModal, type ModalAnswer, type ModalOptions } from '@/platform/dialogs'
import { onPageShow, openPage, topPage } from '@/platform/pages'
import type { StorageKey } from '@/platform/storage'
import { useUserStore } from '@/stores/modules/user'
import { askToLook, confirmAgain } from '@/utils/page/askToLook'
import { useBusy } from '@/utils/page/useBusy'
import {
  holdLeft,
  holdNew,
  type CardWork,
  type HeldStack,
  type Stack,
  type StackPlace,
} from './stacks'
import { copyWorks, discardWorks, isEmptyWork, newWork, type WorkList } from './useWorkList'

interface Options<Form> {
  place?: StackPlace
  /** Only a page of the same kind is offered the stack. */
  kind: MaybeRefOrGetter<string>
  /** What an earlier version of the app has called the same kind. */
  formerKind?: string
  /** What the works are graded by. */
  form: Ref<Form>
  /** Whether the page can go on with a stack of its kind that another page has left. */
  fits?: (stack: Stack<Form>) => boolean
  /** Whether there is something to store; a remark is enough, unless the page has its own rule. */
  hasContent?: () => boolean
  /** Offers what a closed page has left. */
  question?: ModalOptions
  /** Deletes what else is kept under the stack's name. */
  discard?: (name: string) => void
}

type LeftStack<Form> = HeldStack<Form> & { stack: Stack<Form> }

interface Choice<Form> {
  left?: LeftStack<Form>
  answer?: ModalAnswer
}

/** The service has received these works before. */
export const alreadySubmittedCode = 2027

/** Stores an upload page's works, and what they are graded by, until they are sent. */
export function useStack<Form>(list: WorkList, options: Options<Form>) {
  const { works } = list
  const isBegun = () => !works.value.every(isEmptyWork)
  const { place = 'imgList', kind, form, hasContent = isBegun, question, discard } = options
  const { formerKind, fits = () => true } = options
  const user = useUserStore()
  const closed = new Promise<void>((resolve) => onScopeDispose(resolve))
  /** Where they are stored; unknown until the teacher has decided about an earlier stack. */
  const key = shallowRef<StorageKey<Stack<Form>>>()

  /**
   * Offers what a closed page has left, and otherwise begins a new stack. With pictures, it is about
   * the work that shows them, and asks nothing. Resolves to whether works and form are restored.
   */
  async function open(images: AnswerImage[] = []): Promise<boolean> {
    const isWanted = (stack?: Stack<Form>) =>
      !!stack &&
      [toValue(kind), formerKind].includes(stack.kind) &&
      fits(stack) &&
      (!images.length || stack.works.some((work) => shares(work, images)))
    const isHandedOver = (stack?: Stack<Form>) => isWanted(stack) && !!stack?.isHandedOver
    const holdNext = async () =>
      user.isLogin
        ? ((await holdLeft(place, isHandedOver)) ?? (await holdLeft(place, isWanted)))
        : undefined
    async function choose(): Promise<Choice<Form>> {
      const left = await holdNext()
      if (!left) return {}
      const isExpected = images.length > 0 || left.stack.isHandedOver
      const answer = isExpected ? 'confirmed' : await ask(left)
      if (answer !== 'refused') return { left, answer }
      const next = await choose()
      // Held until then, so that the next one is found.
      left.release()
      return next
    }

    const { left, answer } = await choose()
    if (left && answer === 'deleted') {
      remove(left.key, [...left.stack.works, ...(left.stack.camera ?? [])])
    }
    if (left && answer === 'dismissed') left.release()

    const own = left && answer !== 'dismissed' ? left : await holdNew<Form>(place)
    void closed.then(own.release)
    key.value = own.key
    if (left && answer === 'confirmed') {
      form.value = left.stack.form ?? form.value
      takeUp(left.stack)
    } else if (images.length) works.value = [newWork(images)]
    return answer === 'confirmed'
  }

  async function ask(left: LeftStack<Form>): Promise<ModalAnswer> {
    const { sent, isFormSent, works: unsentWorks } = left.stack
    // Photos beside a form that was sent without them are unsent ones.
    if (sent || (isFormSent && unsentWorks.every(isEmptyWork))) return askWhetherSent(left)
    const unsent = {
      title: '温馨提示',
      content: '检测到您有上次未提交的图片，是否继续编辑',
      confirmText: '继续编辑',
      cancelText: '暂不处理',
      deleteText: '全部删除',
    }
    return askModal({ ...unsent, ...question }, closed)
  }

  /** Works that may have arrived are not unsent ones: the teacher has to look first. */
  async function askWhetherSent({ key: own, stack }: LeftStack<Form>): Promise<ModalAnswer> {
    const isMissing = await askToLook({
      title: `上次的${list.noun}可能已经提交`,
      content: '提交以后没有收到回复。请先到首页查看，那里没有再继续提交。',
      again: '继续编辑',
      found: '已提交，不用恢复',
      place: '首页',
      closed,
    })
    if (isMissing === undefined) return 'dismissed'
    if (isMissing) own.set({ ...stack, sent: undefined, isFormSent: undefined })
    return isMissing ? 'confirmed' : 'deleted'
  }

  /** What the camera has made of the works counts, also if the phone has closed it. */
  function takeUp({ works: earlier, camera }: Stack<Form>) {
    if (camera) discardWorks(earlier)
    works.value = camera ?? earlier
    save({ camera: undefined, isHandedOver: undefined })
  }

  const isWorthKeeping = computed(hasContent)
  function save(change: Partial<Stack<Form>> = {}) {
    const stored = key.value?.get()
    // After signing out, the page may still be open for a moment.
    if (!key.value || (!stored && !user.userInfo)) return
    const stack = {
      ...stored,
      kind: toValue(kind),
      form: form.value,
      works: works.value,
      ...change,
    }
    if (isWorthKeeping.value || stack.camera || stack.isFormSent) key.value.set(stack)
    else key.value.remove()
  }
  watch([works, form, isWorthKeeping, key], () => save(), { deep: true })

  function remove(own: StorageKey<Stack<Form>>, unwanted: CardWork[]) {
    discardWorks(unwanted)
    discard?.(own.name)
    own.remove()
  }

  const { run, hasLeft } = useBusy()
  /** Opens the camera at one of the works. It has a copy of them, and may be left without a change. */
  const openCamera = (index: number) =>
    run(async () => {
      if (!key.value || !(await list.isUploadedSoon()) || hasLeft()) return
      save({ camera: copyWorks(works.value), page: topPage()?.address })
      // With a type, the camera takes at most four pictures of each work.
      const type = list.maxPictures === 4 ? '&type=1' : ''
      const query = `position=${index}&storageKey=${encodeURIComponent(key.value.name)}${type}`
      await openPage(`/pages/zw/upload/custom-camera?${query}`).catch((error) => {
        save({ camera: undefined })
        throw error
      })
    })
  onPageShow(() => {
    const stack = key.value?.get()
    if (stack?.camera) takeUp(stack)
  })

  /** Marked before: the app may be closed, or the reply get lost, when it has arrived. */
  async function sendMarked<Reply>(
    mark: 'sent' | 'isFormSent',
    place: string,
    request: () => Promise<Reply>,
  ): Promise<Reply> {
    const isAgain = key.value?.get()?.[mark]
    if (isAgain) await confirmAgain(place, closed)
    save({ [mark]: true })
    try {
      return await request()
    } catch (error) {
      if (!isReplyLost(error)) save({ [mark]: isAgain })
      throw error
    }
  }

  /** Sends the works, and then forgets them. */
  async function send(submit: (sent: UploadWorkItem[]) => Promise<unknown>) {
    await sendMarked('sent', '首页', () => submit(list.toSubmit()))
    const own = key.value
    // A late change, before the page closes, must not store them again.
    key.value = undefined
    if (own) remove(own, works.value)
  }

  /** Sends what the works are graded by without them, such as homework for classes. They stay. */
  async function sendForm<Reply>(request: () => Promise<Reply>): Promise<Reply> {
    const reply = await sendMarked('isFormSent', '作业列表', request)
    save({ isFormSent: undefined })
    return reply
  }

  return { name: computed(() => key.value?.name), open, openCamera, send, sendForm }
}

const shares = ({ userImgAnswerList }: CardWork, images: AnswerImage[]) =>
  userImgAnswerList.some(({ imgUrl }) => images.some((image) => image.imgUrl === imgUrl))

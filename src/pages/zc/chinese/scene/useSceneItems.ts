import { onScopeDispose, ref } from 'vue'
import { writeScene, type GeneratedScene } from '@/api/words/scenes'
import { highlightSceneWords, type Segment } from '@/pages/zc/components/scenes/segments'
import { createQueue } from '@/platform/createQueue'
import { generateLocalId } from '@/utils/lists/localId'
import { splitWords } from '@/utils/text/splitWords'

/** A question that the service writes around some words. */
export interface SceneQuestionItem extends GeneratedScene {
  id: string
  /** Separated by single blanks. */
  words: string
  loading: boolean
  segments: Segment[]
}

/** The generated questions, each of which can be written anew. */
export function useSceneItems() {
  const items = ref<SceneQuestionItem[]>([])
  const grade = ref<string>()
  let hasClosed = false
  onScopeDispose(() => (hasClosed = true))
  // More at a time would wait in the browser until they time out.
  const queue = createQueue(3)

  const newItem = (words: string): SceneQuestionItem => ({
    id: generateLocalId(),
    words,
    wordList: splitWords(words),
    text: '',
    loading: false,
    segments: [],
  })

  function show(item: SceneQuestionItem, { text, textMark }: GeneratedScene) {
    item.text = text ?? ''
    item.textMark = textMark
    item.segments = highlightSceneWords(item.text, item.wordList ?? [])
  }

  /** Written around the words of each group, one question per group. */
  function generate(groups: string[], chosenGrade: string | undefined) {
    grade.value = chosenGrade
    items.value = groups.map(newItem)
    items.value.forEach(regenerate)
  }

  async function regenerate(item: SceneQuestionItem) {
    item.loading = true
    try {
      await queue(async () => {
        const isWanted = !hasClosed && items.value.includes(item)
        if (isWanted) show(item, await writeScene({ text: item.words, grade: grade.value }))
      })
    } catch {
      // It keeps the text that it had, and can be written again.
    } finally {
      item.loading = false
    }
  }

  /** What the service has already written. */
  function fill(scenes: GeneratedScene[], chosenGrade: string) {
    grade.value = chosenGrade
    items.value = scenes.map((scene) => {
      const item = { ...newItem((scene.wordList ?? []).join(' ')), wordList: scene.wordList }
      show(item, scene)
      return item
    })
  }

  return { items, grade, generate, regenerate, fill }
}

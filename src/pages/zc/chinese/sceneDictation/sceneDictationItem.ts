import type { GeneratedScene } from '@/api/words/scenes'
import { renewMark, type SceneInput } from '@/pages/zc/components/scenes/sceneInput'
import { splitSceneMarks, type Segment } from '@/pages/zc/components/scenes/segments'
import { generateLocalId } from '@/utils/lists/localId'

/** One question: a text with its answer, parts of which pupils write from memory. */
export interface SceneDictationItem extends GeneratedScene {
  id: string
  segments: Segment[]
  /** The teacher types its text. */
  isEdited: boolean
}

export const newItem = (scene: GeneratedScene): SceneDictationItem => ({
  ...scene,
  text: scene.text ?? '',
  id: generateLocalId(),
  segments: splitSceneMarks(scene.text ?? '', scene.textMark ?? []),
  isEdited: false,
})

/** Typing moves the marks with their characters, which may have become others. */
export const itemOf = ({ content, textMark, wordList }: SceneInput): SceneDictationItem =>
  newItem({
    text: content,
    textMark: textMark.map((mark) => renewMark(content, mark)),
    wordList: wordList ?? [],
  })

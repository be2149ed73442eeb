/*
 * Finds the score setting that occurs most often among works, to be used where one setting must
 * stand for all.
 */
import type { ScoreSetting } from '@/api/smartGrading/smartHomework'
import type { SmartAnswerRecord } from '@/api/smartGrading/smartWorks'
import { defaultScoreSetting, scoreSettings } from '@/pages/homework/smart/components/scoreSettings'

/** How most of the works were scored. */
export function usualSetting(works: Array<Pick<SmartAnswerRecord, 'answer'>>): ScoreSetting {
  const worksWith = (setting: ScoreSetting) =>
    works.filter(({ answer }) => answer?.scoreSetting === setting).length
  // Only a strictly higher count wins, so the default survives ties and an empty list.
  return scoreSettings.reduce(
    (usual, { value }) => (worksWith(value) > worksWith(usual) ? value : usual),
    defaultScoreSetting,
  )
}

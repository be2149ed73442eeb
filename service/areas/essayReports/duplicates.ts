/*
 * Compares the graded essays of a homework with each other and reports which pairs share too much
 * text. readClass turns the essays into passages and gathers what the class has in common;
 * comparePair then measures two of them from both sides, and levelOf decides whether the pair is
 * worth reporting. The check route does this for all pairs and joins the high ones into groups,
 * while the detail route repeats it for one pair and adds the texts with the ranges to mark.
 * Nothing is stored, so each request computes from the current essays.
 */
import type { DupAuthor, DupGroup, DupLevel, DupPair } from '@/api/homework/duplicates'
import { essays, type StoredEssay } from '@service/areas/essays/records'
import { versionOf } from '@service/areas/essays/writing'
import { Refusal } from '@service/core/http/refusal'
import type { State } from '@service/core/state'
import { route } from '@service/school/route'
import { isGraded, worksIn } from '@service/school/works/works'
import { findEssayHomework, percent, type EssayHomework } from './graded'
import { commonRuns, findRepeats, passagesOf, runsOf, type Passages } from './repeats'

/** Shorter essays say too little to be compared. */
const shortest = 50

/**
 * The set of runs is kept beside the passages because each essay is compared with all the others.
 */
interface Checked {
  author: DupAuthor
  passages: Passages
  runs: Set<string>
}

export const duplicateRoutes = [
  route('GET', '/user/homework/dupCheck/check/:homeworkId', (call) => {
    const { all, checked, common } = readClass(
      call.state,
      findEssayHomework(call, call.params.homeworkId),
    )
    // Each essay meets only those after it, so no pair appears twice or with itself: 7 essays give
    // 21 comparisons. Pairs without a level are dropped, and the most similar come first.
    const pairs = checked
      .flatMap((a, index) => checked.slice(index + 1).map((b) => comparePair(a, b, common)))
      .flatMap(({ level, similarity, sides: [first, second] }): DupPair[] =>
        level
          ? [
              {
                a: first.author,
                b: second.author,
                ratioA: first.ratio,
                ratioB: second.ratio,
                similarity,
                level,
              },
            ]
          : [],
      )
      .sort((one, other) => other.similarity - one.similarity)
    const count = (level: DupLevel) => pairs.filter((pair) => pair.level === level).length
    const graded = all.filter(isGraded).length
    // Of 10 essays with 8 graded and 7 long enough, 2 are uncorrected and 1 is invalid.
    return {
      checkedCount: checked.length,
      highCount: count('HIGH'),
      suspectCount: count('SUSPECT'),
      unCorrectedCount: all.length - graded,
      archivedCount: 0,
      invalidCount: graded - checked.length,
      pairs,
      groups: groupsOf(pairs),
    }
  }),

  route('GET', '/user/homework/dupCheck/detail/:homeworkId', (call) => {
    const homework = findEssayHomework(call, call.params.homeworkId)
    const { checked, common } = readClass(call.state, homework)
    // Searches only the essays that were compared, so an ungraded or too short one is refused like
    // an unknown id.
    const find = (id?: string) => {
      const found = checked.find(({ author }) => author.answerId === id)
      if (!found) throw new Refusal(1002, '作文不存在或已被删除')
      return found
    }
    const { sides, ...pair } = comparePair(
      find(call.query.answerIdA),
      find(call.query.answerIdB),
      common,
    )
    // The sides keep the order of the arguments, so "a" is the essay of answerIdA.
    const [a, b] = sides.map(({ author, ratio, fullText, ranges }) => ({
      ...author,
      ratio,
      fullText,
      ranges,
    }))
    // A pair below 30 has no level and is missing from the check, but can still be opened here.
    return { similarity: pair.similarity, level: pair.level ?? 'SUSPECT', a, b }
  }),
]

function readClass(state: State, homework: EssayHomework) {
  const all = worksIn(state, essays, { homeworkId: homework.id })
  const checked = all
    .filter(isGraded)
    .map((essay): Checked => {
      const passages = passagesOf(textOf(essay))
      const author = { answerId: essay.id, name: essay.name }
      return { author, passages, runs: runsOf(passages) }
    })
    .filter(({ passages }) => passages.text.length >= shortest)
  // Counted over the compared essays only. The text of the task is added below because it counts
  // as common even when too few pupils repeat it for commonRuns to notice.
  const common = commonRuns(checked.map(({ passages }) => passages))
  const material = passagesOf(homework.details.questionInfo?.writingRequest ?? '')
  return { all, checked, common: new Set([...common, ...runsOf(material)]) }
}

/**
 * An essay without writing becomes an empty text, which the minimum length then removes.
 */
const textOf = ({ writing }: StoredEssay) => (writing ? versionOf(writing, 'pupil') : '')

function comparePair(a: Checked, b: Checked, common: Set<string>) {
  const sides = [
    { of: a, ...findRepeats(a.passages, b.runs, common) },
    { of: b, ...findRepeats(b.passages, a.runs, common) },
  ].map(({ of: { author, passages }, ranges, repeated, counted }) => ({
    author,
    fullText: passages.text,
    ranges,
    repeated,
    counted,
    ratio: Math.round(percent(repeated, counted)),
  }))
  // Both sides are summed before dividing, so the longer text weighs more: 90 of 100 and 90 of 300
  // characters give ratios of 90 and 30, but a similarity of 180 / 400 = 45.
  const sum = (field: 'repeated' | 'counted') => sides[0][field] + sides[1][field]
  const similarity = Math.round(percent(sum('repeated'), sum('counted')))
  return { sides, similarity, level: levelOf(similarity) }
}

/**
 * Receives the rounded value, so 59.5 already counts as 60 and is high.
 */
function levelOf(similarity: number): DupLevel | undefined {
  if (similarity >= 60) return 'HIGH'
  return similarity >= 30 ? 'SUSPECT' : undefined
}

/** Three or more essays that high pairs connect. */
function groupsOf(pairs: DupPair[]): DupGroup[] {
  const groups: DupGroup[] = []
  for (const { a, b, similarity } of pairs.filter(({ level }) => level === 'HIGH')) {
    // One pair can touch two groups: after A-B and C-D, the pair B-C joins both into a single
    // group of four.
    const joined = groups.filter(({ members }) =>
      members.some(({ answerId }) => [a.answerId, b.answerId].includes(answerId)),
    )
    const members = [a, b, ...joined.flatMap((group) => group.members)]
    // The shared members occur both in the pair and in the old groups; the map keeps each once.
    const byId = new Map(members.map((member) => [member.answerId, member]))
    const maxSimilarity = Math.max(similarity, ...joined.map((group) => group.maxSimilarity))
    for (const group of joined) groups.splice(groups.indexOf(group), 1)
    groups.push({ members: [...byId.values()], maxSimilarity })
  }
  return groups.filter(({ members }) => members.length > 2)
}

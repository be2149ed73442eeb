/*
 * Creates essay questions for the sample teacher. Each one is a few fields laid over `defaults`
 * and goes through `saveQuestion`, so it gets an id and labels like a question sent by the app,
 * but it skips the checks of `readQuestion`. The result names the stored questions, so that other
 * code, such as the tests, can pick one by its key.
 */
import type { EssayQuestion } from '@/api/questions/questions'
import { defineSample } from '@service/core/samples'
import { sampleAccounts } from '@service/school/samples'
import { saveQuestion } from './records'

/**
 * `gradeStr` can stay empty, since `saveQuestion` fills it from `grade`. `as const` keeps values
 * such as the subject as exact types and not plain strings.
 */
const defaults = {
  subject: 'Chinese',
  grade: 'GRADE_4',
  gradeStr: '',
  style: 'Narration',
  questionType: 'Open_Prompt',
  questionTypeName: null,
  isOfficial: false,
  correctRequest: null,
  writingRequest: null,
  wordNum: 300,
  wordNumMax: null,
  score: 30,
} as const

/** The sample teacher's own questions: more than one page of the list. */
export const sampleQuestions = defineSample((context) => {
  // The teacher is needed before any question, because `saveQuestion` stores the owner's id with
  // each.
  const { teacher } = sampleAccounts(context)
  const add = (fields: Partial<EssayQuestion> & { name: string }) =>
    saveQuestion({ ...context, teacher }, { ...defaults, ...fields })

  // The questions are saved from top to bottom and listed with the latest first, so
  // `favouriteSeason` comes before the others here in the teacher's list.
  return {
    freeTime: add({
      name: '我的课余生活',
      writingRequest: '写一写你放学以后或周末喜欢做的事，选一件写具体。',
      correctRequest: '1. 事情写清楚、有顺序\n2. 写出自己的快乐\n3. 标点正确，书写整洁',
    }),
    semiPrompt: add({
      name: '今天真_______',
      questionType: 'Semi_Prompt',
      questionTypeName: '今天真_______',
      writingRequest: '先把题目补充完整，再写一件事，让心情在事情里慢慢出现。',
    }),
    autumnOuting: add({
      name: '秋游趣事',
      questionType: 'Full_Prompt',
      questionTypeName: '秋游趣事',
      writingRequest: '写秋游时最有趣的一个场面，注意写好人物的语言和动作。',
      wordNumMax: 450,
      opening: '车还没有开动，歌声已经响起来了。',
      ending: '回家的路上，口袋里的松果还在轻轻地响。',
    }),
    shortPractice: add({
      name: '小练笔：一场雨',
      questionType: 'Short_Practice',
      questionTypeName: '小练笔',
      writingRequest: '用五六句话写一场雨，写出雨前、雨中、雨后的不同。',
      wordNum: 100,
      score: 15,
    }),
    letter: add({
      name: '给远方朋友的一封信',
      style: 'Letter',
      writingRequest: null,
      correctRequest: null,
      wordNum: 350,
    }),
    myWeekend: add({
      name: 'My Weekend',
      subject: 'English',
      grade: 'GRADE_6',
      writingRequest: '用一般过去时写一写你的上个周末，至少写三件事，不少于六句话。',
      wordNum: 50,
      score: 20,
    }),
    favouriteSeason: add({
      name: 'My Favourite Season',
      subject: 'English',
      grade: 'GRADE_6',
      writingRequest: '介绍你最喜欢的季节：天气怎样、常做什么、为什么喜欢它。',
      wordNum: 60,
      wordNumMax: 100,
      score: 20,
    }),
  }
})

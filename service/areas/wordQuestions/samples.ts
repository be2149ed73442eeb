/*
 * Fills the service with sample word questions of one teacher. Small builders turn short literals
 * into complete records, and `add` stores each through `addWordQuestion`, as the save route does,
 * but with a context set back by some days. All calls of `add` share one counter of days, so the
 * order of the calls decides how old each question is. The named questions are returned for other
 * samples and tests to refer to; the weekly exercises only lengthen the list.
 */
import type {
  BlankMark,
  EnWordItem,
  Passage,
  PyWordQuestion,
  TextBlankQuestion,
  WordQuestionForm,
  WordQuestionForms,
} from '@/api/words/wordQuestions'
import { daysAgo, defineSample } from '@service/core/samples'
import { pinyinWords } from '@service/school/pinyin'
import { sampleAccounts } from '@service/school/samples'
import { addWordQuestion } from './records'

/**
 * Spread into every sheet below. The spread is shallow, so the records built here hold the same
 * nested objects, and changing one of those in place would show in the others.
 */
const positions = {
  location: { height: 0, width: 0 },
  userInfoLoc: { nameLoc: {}, studentNoLoc: {}, scoreLoc: {} },
  pageNoLoc: {},
}
const pupilFields = { showName: true, showStudentNo: true, showScore: true }

/** A text in which some words are blanked. Each is marked where it first occurs. */
function passage(title: string, text: string, ...blanked: string[]): Passage {
  // `end` is exclusive, so `text.slice(start, end)` gives the word back. In "春天来了，小路两旁的柳树…" the
  // word "柳树" gets start 10 and end 12. The word has to occur in the text exactly as written,
  // since `indexOf` gives -1 otherwise.
  const mark = (word: string): BlankMark => {
    const start = text.indexOf(word)
    return { start, end: start + word.length, text: word }
  }
  // The marks keep the order of the arguments, so the blanked words are to be passed in the order
  // in which they stand in the text.
  return { title, text, titleMark: [], textMark: blanked.map(mark) }
}

/**
 * The `type` of the question and the `type` inside `config` are different fields: the first comes
 * from the caller, the second is the same for all these samples.
 */
const textBlank = (
  type: TextBlankQuestion['type'],
  title: string,
  ...content: Passage[]
): TextBlankQuestion => ({
  ...positions,
  type,
  content,
  config: {
    ...pupilFields,
    title,
    titleSize: 24,
    textInfoSize: 21,
    textNameSize: 23,
    textSize: 23,
    textFont: 1,
    type: 1,
    hideType: 0,
    showPy: false,
    gridType: 'tian_zi_ge',
    gridColor: 'green',
    wordColor: '#63B169',
  },
})

/**
 * Each key of `lessons` becomes the title of a text and its value a list of words separated by
 * spaces. The texts keep the order in which the keys are written.
 */
const pinyinSheet = (title: string, lessons: Record<string, string>, type = 0): PyWordQuestion => ({
  ...positions,
  content: Object.entries(lessons).map(([textName, words]) => ({
    textName,
    wordList: pinyinWords(words),
  })),
  config: {
    ...pupilFields,
    title,
    isShowTextTitle: true,
    size: 12,
    type,
    gridType: 'tian_zi_ge',
    gridColor: 'green',
    pinyinColor: 'green',
    isBold: false,
    wordColor: '#63B169',
  },
})

/** "apple n. /ˈæpl/ 苹果", one word a line. */
const englishWords = (lines: string): EnWordItem[] =>
  lines
    .trim()
    .split('\n')
    .map((line) => {
      // The columns are split at the bars together with the spaces around them, so the padding
      // that aligns the table does not get into the words. A line needs all four columns: "pear |
      // n. | /peə(r)/ | 梨" gives word, class, phonetic and Chinese.
      const [word, wordClass, phonetic, chinese] = line.trim().split(/\s*\|\s*/)
      return { word, wordClass, phonetic, chinese, isSelected: true }
    })

/**
 * The line breaks at both ends of the literal are trimmed before splitting; without that they
 * would become entries with an empty word. The list serves both a dictation and a translation,
 * which are given the same array.
 */
const fruits = englishWords(`
  apple  | n. | /ˈæpl/      | 苹果
  banana | n. | /bəˈnɑːnə/  | 香蕉
  grape  | n. | /ɡreɪp/     | 葡萄
  orange | n. | /ˈɒrɪndʒ/   | 橙子
  pear   | n. | /peə(r)/    | 梨
  peach  | n. | /piːtʃ/     | 桃子
`)
/**
 * Used twice like the fruits, for a translation and for a dictation.
 */
const weather = englishWords(`
  sunny  | adj. | /ˈsʌni/   | 晴朗的
  rainy  | adj. | /ˈreɪni/  | 下雨的
  windy  | adj. | /ˈwɪndi/  | 有风的
  cloudy | adj. | /ˈklaʊdi/ | 多云的
  snowy  | adj. | /ˈsnəʊi/  | 下雪的
  warm   | adj. | /wɔːm/    | 温暖的
  cool   | adj. | /kuːl/    | 凉爽的
`)

/**
 * No return type is declared here. The shape is checked where the result is passed to `add` with
 * the form "english/translation".
 */
const translation = (title: string, engWordList: EnWordItem[]) => ({
  ...positions,
  engWordList,
  config: {
    ...pupilFields,
    title,
    type: 1,
    showEng: false,
    showCh: true,
    showPhonetic: false,
    showWordClass: false,
    titleSize: 5.29,
    textSize: 4.23,
    lineSize: 12,
    titleFont: 1,
    textTitleFont: 1,
    textFont: 0,
    wordColor: '#63B169',
  },
})

/** A small exercise for each week of the term. */
const weeklyWords = [
  '清晨 操场 红旗 微笑',
  '树叶 秋风 果实 田野',
  '河流 小桥 渔船 波浪',
  '图书 故事 作者 插图',
  '厨房 饭菜 香味 帮忙',
  '比赛 跑道 加油 胜利',
  '月亮 星星 夜空 安静',
  '医生 护士 药水 健康',
  '火车 车站 行李 告别',
  '雪花 围巾 手套 温暖',
  '灯笼 鞭炮 团圆 祝福',
]

/** The sample teacher's questions: several pages of each list. */
export const sampleWordQuestions = defineSample((context) => {
  const { teacher } = sampleAccounts(context)
  // In days, and raised before each question is stored: the first is 2.3 days old, the second 4.6,
  // and the last of the fifteen named ones 34.5.
  let age = 0
  /** Each question is a few days older than the one before. */
  const add = <F extends WordQuestionForm>(form: F, record: WordQuestionForms[F]) =>
    addWordQuestion({ ...daysAgo(context, (age += 2.3)), teacher }, form, record)
  // Dictations and text writings share the form "dictation" and differ only in `type`, so both end
  // up under the same routes.
  const dictation = (name: string, text: string) =>
    add('dictation', { type: 'Dictation', name, text })
  const writing = (name: string, text: string) =>
    add('dictation', { type: 'TextWriting', name, text })

  // The properties are evaluated from top to bottom, so moving an entry changes its age and that
  // of the entries it passes. The exercises below come later and are older than all of these.
  const questions = {
    spellings: add(
      'pyWord',
      pinyinSheet('第一单元看拼音写词语', {
        大青树下的小学: '早晨 绒球花 汉族 艳丽 服装 打扮 读书 安静 停止 粗壮 热闹 招引',
        花的学校: '落下 荒野 口笛 罚站 放假 互相 所以 能够 猜想 扬起',
      }),
    ),
    meadow: dictation('第一单元词语听写', '草原 翠绿 牛羊 微风 骏马 歌声'),
    spring: add(
      'textBlank',
      textBlank(
        'TextBlank',
        '春天的小路',
        passage(
          '春天的小路',
          '春天来了，小路两旁的柳树抽出了嫩绿的新芽。\n小鸟在枝头唱歌，孩子们背着书包，蹦蹦跳跳地走向学校。',
          '柳树',
          '嫩绿',
          '蹦蹦跳跳',
        ),
      ),
    ),
    fruits: add('english/dictation', {
      type: 'EnDictation',
      name: '水果单词',
      engWordList: fruits,
    }),
    quietNight: writing('静夜思', '床前明月光，疑是地上霜。\n举头望明月，低头思故乡。'),
    weather: add('english/translation', translation('天气单词互译', weather)),
    library: add(
      'textBlank',
      textBlank(
        'SceneBlank',
        '图书馆里的约定',
        passage('', '走进图书馆，大家都放轻了脚步，安静地翻阅喜欢的书。', '安静', '翻阅'),
        passage('', '管理员阿姨耐心地告诉我们，借来的书要爱惜。', '耐心', '爱惜'),
      ),
    ),
    poems: add(
      'textBlank',
      textBlank(
        'TextSceneBlank',
        '古诗情景默写',
        passage(
          '',
          '登上高楼，想鼓励自己再进一步时，我们会想起“欲穷千里目，更上一层楼”。',
          '欲穷千里目',
          '更上一层楼',
        ),
      ),
    ),
    harvest: dictation('第二单元词语听写', '丰收 稻谷 果园 镰刀 金黄 喜悦'),
    mooring: writing(
      '枫桥夜泊',
      '月落乌啼霜满天，江枫渔火对愁眠。\n姑苏城外寒山寺，夜半钟声到客船。',
    ),
    seaside: dictation('第三单元词语听写', '海浪 沙滩 贝壳 灯塔 渔船 晚霞'),
    waterfall: writing(
      '望庐山瀑布',
      '日照香炉生紫烟，遥看瀑布挂前川。\n飞流直下三千尺，疑是银河落九天。',
    ),
    stars: dictation('第四单元词语听写', '星空 银河 望远镜 闪烁 神秘 遥远'),
    weatherWords: add('english/dictation', {
      type: 'EnDictation',
      name: '天气单词',
      engWordList: weather,
    }),
    fruitWords: add('english/translation', translation('水果单词互译', fruits)),
  }
  // The week serves as part of the name and as the title of the only text. Indexes 2, 5 and 8,
  // which are weeks 3, 6 and 9, get type 1, the others type 0.
  for (const [index, words] of weeklyWords.entries()) {
    const week = `第${index + 1}周`
    // Every third one asks for the pinyin.
    add('pyWord', pinyinSheet(`${week}生字练习`, { [week]: words }, index % 3 === 2 ? 1 : 0))
  }
  // The weekly exercises are stored but not returned, so they can be reached only through the
  // list.
  return questions
})

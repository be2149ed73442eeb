/*
 * Supplies a marked English invitation letter: the pupil's draft, a rewritten version and the
 * teaching material built on both. The same facts run through it, namely the event, its days, the
 * dumpling afternoon and the deadline for a reply, so a change to one of them in the draft has to
 * be carried into whichever of upgraded, errors, opening, ending and idea names it. The joke about
 * dumplings that open their mouths reaches furthest, since comments, titles, analysis and
 * highlight quote it or play on it. Unlike the essays about seasons, the letter carries its own
 * guide, written for invitations.
 */
import type { Writing } from '../writing'

export const invitationLetter: Writing = {
  pupil: '肖安然',
  language: 'English',
  grades: [8, 12],
  style: 'Letter',
  parts: ['salutation', 'body', 'blessing', 'signature'],
  text: `
Dear Mr. Green, = 亲爱的格林先生：

I'm writing to invite you to the Chinese Culture Week {of|in} our school. = 我写信邀请您参加我校的中国文化周。
It will {hold|be held} from June 8 to June 12. = 活动将于6月8日至12日举行。

There will be many {activity|activities}. = 届时会有很多活动。
On Monday, you can learn {writing|to write} your Chinese name with a brush. = 星期一，您可以学习用毛笔写自己的中文名字。
On Wednesday afternoon, our class will {make dumplings|make dumplings|teach everybody to make dumplings} in the dining hall. = 星期三下午，我们班会在食堂{包饺子|包饺子|教大家包饺子}。
You {once told us that your dumplings always open their mouths|once told us that your dumplings always open their mouths|once told us that your dumplings always “open their mouths” in the water}, so {I think you need it|I think you will need it|this may be your chance to close them}! = 您说过，您包的饺子{总是张着嘴|总是张着嘴|一下水就“张嘴”}，所以{我觉得您需要它|我觉得您会需要它|这也许是让它们闭上嘴的好机会}！

If you are free, please let me know before Friday. = 如果您有空，请在星期五之前告诉我。
I'm looking forward to {hear|hearing} from you. = 期待您的回信。

Yours, = 您的

An Ran = 安然`,
  upgraded: `
Dear Mr. Green, = 亲爱的格林先生：

Do you remember telling us that your dumplings always “open their mouths” in the water? = 您还记得告诉过我们，您包的饺子一下水就“张嘴”吗？
I am delighted to say that help is on its way. = 我很高兴地告诉您：帮手就要来了。

Our school will hold a Chinese Culture Week from June 8 to June 12, and I would like to invite you to join us. = 我校将于6月8日至12日举办中国文化周，我想邀请您来参加。
On Monday, our calligraphy club will show you how to write your Chinese name with a brush. = 星期一，书法社会教您用毛笔写自己的中文名字。
On Wednesday afternoon, my classmates and I will be making dumplings in the dining hall, where a seat next to the best cook has been kept for you. = 星期三下午，我和同学们会在食堂包饺子，我们在手艺最好的同学旁边给您留了座位。

Would you please let me know by Friday whether you can come? = 请您在星期五之前告诉我能否前来，好吗？
We promise that no dumpling will be left with its mouth open. = 我们保证，不让任何一个饺子张着嘴。

Yours, = 您的

An Ran = 安然`,
  vocabulary: [
    ['invite you to', 'invite sb. to …', 'v.', '邀请某人参加……'],
    ['be held', 'hold', 'v.', '举行（被动）'],
    ['brush', '', 'n.', '毛笔，刷子'],
    ['dining hall', '', 'n.', '食堂'],
    ['delighted', '', 'adj.', '高兴的'],
    ['on its way', 'on one’s way', 'adv.', '就要来了，在路上'],
    ['calligraphy', '', 'n.', '书法'],
    ['looking forward to', 'look forward to', 'v.', '期待'],
    ['let me know', 'let sb. know', 'v.', '告诉我'],
    ['promise', '', 'v.', '保证'],
  ],
  share: 0.84,
  comments: [
    'An Ran, 收到这样的信，格林先生一定会笑着答应！你记得他说过的饺子，这份细心让一封“任务信”变成了朋友之间的信。邀请的内容、时间、活动都交代得很清楚。再把 hold、look forward to 这两个老朋友的用法记牢，你的信就可以直接寄出去了。',
    '格式正确，目的明确，时间、地点和活动安排完整，语气得体。以格林先生的经历引出活动，针对性强。语言方面：hold 应使用被动语态；many 后接复数名词；look forward to 中的 to 是介词，后接动名词；learn to do 表示学习做某事。高级句式较少，可尝试定语从句或疑问句式的邀请。',
    '会“张嘴”的饺子，全世界的外教看了都会沉默。安然同学，你的邀请信有事实、有笑点、有留给客人的理由，老师都想去包一个了。只是 hear 前面那个 to 有点特别，它要的是 hearing，给它吧，不然它也会张着嘴。',
  ],
  notes: [
    '开门见山说明写信目的。活动是“被举行”，要写 will be held。',
    '活动安排清楚，还结合了收信人的趣事，非常贴心。注意 activities 和 learn to write。',
    '提出回复的时间，符合邀请信的要求。to 后面接 hearing。',
  ],
  checks: [
    ['书信格式', '优秀', '称呼、正文、结束语和署名位置正确，标点规范。'],
    ['内容要点', '优秀', '活动时间、内容和回复方式齐全，没有遗漏。'],
    ['语法准确', '中等', '被动语态、名词复数和介词后的动词形式各有一处错误。'],
    ['交际得体', '优秀', '语气亲切礼貌，考虑到了收信人的兴趣。'],
    ['句式丰富', '良好', '有宾语从句和条件句，可再加入一处定语从句。'],
  ],
  titles: ['An Invitation to Close Some Dumplings', 'A Seat for Mr. Green', 'Chinese Culture Week'],
  opening:
    'I hope you have saved some room for dumplings, because our school is going to hold a Chinese Culture Week, and you are the first guest on my list.',
  ending:
    'I would be grateful if you could reply by Friday, so that I can keep you the seat next to our best cook.',
  errors: [
    [
      'It will hold from June 8 to June 12.',
      'It will be held from June 8 to June 12.（活动是被举行的）',
    ],
    ['There will be many activity.', 'There will be many activities.（many 后用复数）'],
    [
      'I’m looking forward to hear from you.',
      'I’m looking forward to hearing from you.（这里的 to 是介词）',
    ],
  ],
  analysis: [
    ['三段式邀请信', '说明目的—介绍活动—期待回复，结构清晰，改卷老师一眼就能找到要点。'],
    [
      '写给一个具体的人',
      '“你的饺子总是张嘴”只能写给格林先生，这比 You will have a good time 更能打动人。',
    ],
    ['推荐阅读', '《84, Charing Cross Road》《Letters from Father Christmas》'],
  ],
  highlight:
    'You once told us that your dumplings always open their mouths. 幽默、真实，还自然地引出了活动。',
  advice: '把介绍活动的两个短句用 where 或 which 连成一句，语言档次会立刻提升。',
  question: 'If Mr. Green can’t come on Wednesday, what would you write back to him?',
  exercises: [
    [
      '用 look forward to 写一句话，邀请好友参加你的生日聚会。',
      'to 后面要接名词或动词的 -ing 形式。',
      'I am looking forward to seeing you at my birthday party on Sunday.',
    ],
    [
      '合并句子：We will make dumplings in the dining hall. You can meet all my classmates there.',
      '用 where 引导定语从句，去掉 there。',
      'We will make dumplings in the dining hall, where you can meet all my classmates.',
    ],
  ],
  idea: {
    center: 'Invite Mr. Green to the Chinese Culture Week and make him want to come.',
    sections: [
      {
        title: 'Why I am writing',
        points: ['The name of the event', 'When it will be held'],
        suggestion: 'Say it in the first sentence.',
      },
      {
        title: 'What he can do there',
        points: ['Writing his name with a brush', 'Making dumplings with our class'],
        suggestion: 'Choose what this guest would enjoy.',
      },
      {
        title: 'How to answer',
        points: ['A date for his reply', 'A friendly last sentence'],
        suggestion: '',
      },
    ],
  },
  guide: {
    sampleEssay: `An Invitation
Dear Ms. Brown,
You often say that you have never seen a kite with a voice. On April 6, you can hear one.
Our Kite Day begins at two o'clock in the park behind the library. My grandfather, who has made kites for fifty years, will bring a dragon that whistles in the wind. You may help him to fly it, but please hold on to your hat!
Could you let me know by Thursday if you can join us? I would love to introduce you to the dragon.
Yours,
Li Hua`,
    opening: `Go straight to the point: I'm writing to invite you to …
Begin with something you both know: Do you remember the day when …?`,
    ending: `Ask for an answer: I would be grateful if you could reply by Friday.
Look ahead: I'm looking forward to seeing you there.`,
    headline: `Choose two activities that this guest would like, not all of them
Give every activity a time and a place
Add one small reason why only he or she can be that guest`,
    word: `Inviting: would you like to, I would be delighted if, join us
Arranging: be held, take place, last for, meet at the gate
Polite endings: at your convenience, let me know, yours sincerely`,
  },
}

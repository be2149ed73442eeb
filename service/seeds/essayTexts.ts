/** What a sample pupil wrote, slips included. The first line of the first page is the title. */
export interface SampleEssay {
  /**
   * The names used below are those that pupilName in classes.ts makes for indexes 0 to 3 and 8 to
   * 12, who are all in the first class of 42. Nothing checks this, so a change to the name lists
   * there, or to the step of 8, would part essays and pupils.
   */
  name: string
  /**
   * In reading order. A later page goes on with the text and has no title of its own. The template
   * literals keep line breaks and indentation, so the text starts right after the backtick and its
   * lines stay at the left margin.
   */
  pages: string[]
}

/**
 * Four essays with four different titles; the first one needs a second page. The last says 然后
 * twice in one sentence, which is a slip to keep, not to smooth out.
 */
export const goodPlaces: SampleEssay[] = [
  {
    name: '王梓涵',
    pages: [
      `推荐一个好地方

你去过我们小区后面的旧书店吗？它只有一间教室那么大，可是我每个星期六都要去那里坐一个下午。

推开木门，风铃“叮当”一响，一股纸的香味就跑进鼻子里。书架高高的，一直顶到天花板，要看最上面的书，得爬一架吱吱响的小梯子。老板林爷爷戴着圆眼镜，他从来不赶人，还会在我看入迷的时候，悄悄把台灯拧亮一点。

最特别的是窗边的“交换角”。你可以带一本看过的书，换走一本想看的。我用《昆虫记》换来过一本没有封面的童话，里面夹着一片银杏叶，上面写着：“祝下一个读它的人开心。”那天我真的开心了好久。`,
      `如果你也喜欢安静，喜欢书，就跟我一起去吧！记得带一本书哦。`,
    ],
  },
  {
    name: '吴一诺',
    pages: [
      `外婆家的菜园

我要推荐的好地方不是公园，也不是游乐场，而是外婆家的菜园。

菜园不大，却热闹极了。黄瓜藤顺着竹竿往上爬，开出一朵朵小黄花；西红柿像一个个红灯笼，躲在叶子下面；最神气的是玉米，站得笔直，还留着长长的胡子。

早上，露水还没干，外婆就带我去摘豆角。我摘得太快，把藤都扯断了。外婆没有生气，她说：“慢一点，它也会疼的。”从那以后，我摘菜的时候总是轻轻的。

在菜园里，你能吃到刚摘下来的黄瓜，咬一口，脆生生、甜丝丝的。欢迎你暑假来做客！`,
    ],
  },
  {
    name: '何浩宇',
    pages: [
      `学校的天文台

很多同学不知道，我们学校教学楼的楼顶有一个天文台。

它的屋顶是圆的，像半个大西瓜。轻轻一按按钮，屋顶就会慢慢地打开一条缝，露出深蓝色的天空。屋子中间站着一台望远镜，比我还高。

上个月的一个晚上，科学老师带我们去看月亮。我把眼睛凑上去，一下子叫了起来：月亮上全是坑！原来它不像月饼，倒像被雨点打过的沙滩。轮到小宋的时候，他看了足足三分钟，谁也拉不走。

如果你对星星感兴趣，星期三放学后可以去报名。相信我，你抬头看天的样子会和以前不一样。`,
    ],
  },
  {
    name: '唐欣怡',
    pages: [
      `热闹的早市

我们家门口有一条小街，平时安安静静的，一到早上就变成了早市。

六点钟，天刚亮，卖菜的叔叔阿姨就把菜摆好了。白的萝卜，紫的茄子，绿的青菜，像一盒打开的颜料。“豆腐——热豆腐——”吆喝声从街头传到街尾。

我最喜欢去买豆浆。卖豆浆的奶奶记得每一个老顾客，她一看见我就笑着说：“小姑娘，多加一勺糖，对吧？”我捧着热乎乎的豆浆，然后跟着妈妈慢慢逛，然后再买一把小葱回家。

早市没有高楼，也没有漂亮的灯，但是它让我觉得，新的一天是香喷喷的。你也来逛一逛吧。`,
    ],
  },
]

/**
 * All three have the same title and fit on one page. “Everyone come home and eats” is one of the
 * slips, so a spelling or grammar pass must leave it alone.
 */
export const seasons: SampleEssay[] = [
  {
    name: '曹可馨',
    pages: [
      `My Favourite Season

There are four seasons in a year. My favourite season is autumn.

In autumn, the weather is cool and the sky is very blue. The leaves turn yellow and red. They fall down like little boats. I often go to the park with my father. We fly kites and take photos there.

Autumn is also a season for food. My grandma makes sweet potato cakes for me. They are so delicious that I always eat three!

I love autumn because it is beautiful and busy. What about you?`,
    ],
  },
  {
    name: '张俊熙',
    pages: [
      `My Favourite Season

I like winter best. Many people don't like it because it is cold, but I think it is fun.

Last winter it snowed for two days. My sister and I made a snowman in front of our house. We gave him a carrot nose and my old hat. He looked very funny. Then we had a snowball fight. My hands were cold, but my heart was warm.

In winter we also have the Spring Festival. Everyone come home and eats dumplings together. That is the best time of the year.`,
    ],
  },
  {
    name: '徐诗涵',
    pages: [
      `My Favourite Season

Spring is my favourite season. It is the start of a new year.

When spring comes, the trees turn green and the birds sing in the morning. I can take off my heavy coat and ride my bike to school. At the weekend, my classmates and I plant flowers in the school garden. Mine is a yellow tulip. I water it every day.

My teacher says, "Spring tells us to begin again." I think she is right. So I want to read more English books this spring.`,
    ],
  },
]

/**
 * The first essay breaks off while the stops are being counted and goes on with the fifth on its
 * second page, so it makes sense only with the pages in order.
 */
export const unforgettable: SampleEssay[] = [
  {
    name: '高天佑',
    pages: [
      `第一次独自坐公交车

去年秋天，妈妈突然发烧，我要一个人坐公交车去外公家拿药。

站在站台上，我的手心全是汗。来了一辆车，我看了三遍车牌才敢上去。车里人很多，我紧紧抓着扶手，心里一遍一遍地数：一站、两站、三站……`,
      `数到第五站的时候，我忽然发现窗外的房子一个也不认识。坏了，是不是坐反了？我的眼泪都快掉下来了。这时，司机叔叔从镜子里看了我一眼，问：“小朋友，你去哪儿？”我小声说：“梧桐路。”他笑了：“没错，还有两站，到了我叫你。”

我终于拿到了药。回家的路上，我坐在靠窗的位子，觉得自己好像长高了一点点。

妈妈喝完药，摸着我的头说：“谢谢你，小男子汉。”这件事我一直忘不了。`,
    ],
  },
  {
    name: '韩若曦',
    pages: [
      `一件难忘的事

我们班有一盆绿萝，是开学时老师带来的。这个星期轮到我照顾它。

星期一，我给它浇了满满一杯水。星期二，我怕它渴，又浇了一杯。到了星期四，它的叶子居然黄了两片！我急得直跺脚，赶紧又去接水。

“等一等！”同桌拦住了我，“它不是渴，它是喝得太饱了。”我们把花盆搬到窗台上，用小木棍给土松了松，还给它擦了擦叶子。

过了一个周末，绿萝又长出了一片新叶，卷卷的，像一支绿色的小喇叭。

我明白了：喜欢一样东西，不是给它很多很多，而是给它刚刚好。`,
    ],
  },
]

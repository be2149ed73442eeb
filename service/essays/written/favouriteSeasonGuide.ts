/*
 * Gives advice for writing about a favourite season; the autumn, winter and spring essays all
 * point at this one object, so an edit here changes the guide of all three.
 */
import type { WritingGuide } from '../writing'

/**
 * Line breaks in these template strings separate the items, and indenting a line would put the
 * spaces into the text. In sampleEssay the first line is the title. The sample is about summer, a
 * season that none of those three essays takes.
 */
export const favouriteSeasonGuide: WritingGuide = {
  sampleEssay: `Summer by the River
Summer is my favourite season. It is hot, but I have the best place to be cool: the river near my uncle's house.
In the morning, we catch small fish with a net. In the afternoon, we sit under a big tree and eat watermelon. At night, we look for stars. My uncle knows their names, and I try to remember them.
Summer gives me long days and good stories. That is why I love it.`,
  opening: `Ask a question: Which season has the best smell? For me, it is spring.
Start with a picture: A white street, a red hat, and a snowman. Guess which season it is!`,
  ending: `Invite the reader: Come and see it. You will love it, too.
Go back to the first sentence: So when the first leaf falls, I am the happiest boy in my class.`,
  headline: `One thing you only do in this season, such as flying kites or making dumplings
One person you spend it with, such as your grandpa
One small story, not a list of four seasons`,
  word: `Weather: warm, cool, windy, snowy, get dark early
Activities: fly a kite, go swimming, pick apples, make a snowman
Feelings: can't wait to, enjoy doing, be full of`,
}

/*
 * Writes the journals of the demo: a handful of posts by several users, with comments and likes,
 * and a long photo diary by user 1002. Both loops add a journal first and then hang likes on what
 * journals.add returns. Dates are counted back from now, so the posts keep their age whenever the
 * demo is set up. Who likes a post follows from its author's id and the number wanted, without
 * chance.
 */
import { journalComments, journalLikes, journals, type StoredJournal } from '../../user-service/journal'
import { day, hour, now } from '../../world'
import { photo } from '../pictures'

interface Post {
  userId: number
  /** How long ago, in days. */
  ago: number
  /**
   * A line break in the text is stored as it is, and a name after @ is plain text here.
   */
  content: string
  photos?: string[]
  video?: string
  place?: string
  goodsIds?: number[]
  /**
   * At most 35 can take effect, because like draws on 36 people and leaves out the author.
   */
  likes: number
  /**
   * In the order of speaking, since the position decides the time.
   */
  comments?: [userId: number, text: string][]
}

const posts: Post[] = [
  {
    userId: 1001,
    ago: 0.1,
    likes: 23,
    place: '杭州·龙井村',
    content: '今天的第一锅茶出来了。火候比昨天低了五度，香气更稳。\n下午在茶室，路过的朋友进来喝一杯。',
    photos: ['blossom', 'cups', 'sunrise'],
    goodsIds: [200101],
    comments: [
      [1016, '隔着屏幕都闻到香了，给协会留两盒。'],
      [1004, '下午带新豆子过来，换茶喝！'],
      [1011, '茶室的水已经烧上啦～'],
    ],
  },
  {
    userId: 1001,
    ago: 1.2,
    likes: 31,
    content: '和 @禾木咖啡 一起做的“茶咖实验”，冷萃龙井加浅烘耶加，意外地干净。周六现场试喝，限三十杯。',
    photos: ['coffee'],
    goodsIds: [200103, 200201],
    comments: [
      [1004, '杯子我来带。'],
      [1027, '配我家的少糖曲奇刚好。'],
    ],
  },
  {
    userId: 1001,
    ago: 3.4,
    likes: 17,
    place: '杭州·九溪',
    content: '送走最后一批客人，沿着溪边走回家。做品牌第七年，还是最喜欢这个时候。',
    photos: ['dusk', 'forest'],
    comments: [[1007, '明早溪边有晨练，一起来。']],
  },
  {
    userId: 1001,
    ago: 8,
    likes: 28,
    place: '莫干山·云舒小院',
    content: '社群第一次线下茶会圆满结束！来了四十二位朋友，从下午两点坐到天黑。照片已经放进相册，大家自取。',
    photos: ['pavilion', 'lake', 'dandelion', 'wildflowers', 'maple', 'pier'],
    comments: [
      [1025, '院子随时欢迎你们回来。'],
      [1002, '原图已上传，共 218 张。'],
      [1003, '那首诗我抄下来了。'],
    ],
  },
  {
    userId: 1001,
    ago: 11,
    likes: 20,
    content: '剪了一支小短片：一杯茶的一天。',
    video: 'bucket://demo/videos/tea.mp4',
    comments: [[1019, '下次我来拍，纪录片版。']],
  },
  {
    userId: 1001,
    ago: 16,
    likes: 12,
    content: '招一位会写字的茶友，帮我们把今年的茶单重新写一遍。按天计酬，包午饭。',
    comments: [[1022, '老夫可以试试。']],
  },
  {
    userId: 1004,
    ago: 0.4,
    likes: 19,
    place: '杭州·禾木咖啡',
    content: '新到的耶加雪菲，今天开杯测。柑橘、茉莉、一点点蜂蜜。',
    photos: ['coffee', 'citrus'],
    goodsIds: [200201],
    comments: [[1001, '留一包给我。']],
  },
  {
    userId: 1012,
    ago: 2,
    likes: 26,
    place: '四姑娘山',
    content: '十二个人，两天一夜，全员登顶。下一站报名已经开了。',
    photos: ['mountain-trail', 'sunrise', 'dune'],
    comments: [[1020, '膝盖还好吗各位？']],
  },
  {
    userId: 1015,
    ago: 0.7,
    likes: 22,
    content: '本周的花：大丽花。颜色像傍晚的云，剪短一点放在书桌上最好看。',
    photos: ['dahlia', 'marigold'],
  },
  {
    userId: 1036,
    ago: 1.5,
    likes: 14,
    place: '台州·大力果园',
    content: '雨停了，果子没事！明天开始发货，下单的朋友别急。',
    photos: ['fig', 'citrus', 'bee'],
    goodsIds: [200501],
  },
]

const diary = [
  ['清晨的湖面，五点二十分。', 'lake'],
  ['等了四十分钟，等到这束光。', 'sunrise'],
  ['城市开始亮灯，桥也跟着醒了。', 'city-night'],
  ['雨后的森林，快门要慢一点。', 'forest'],
  ['线条自己会说话。', 'architecture'],
  ['风一直在吹，草没有停。', 'dune'],
  ['路边的小花，趴在地上拍的。', 'wildflowers'],
  ['今天没带三脚架，靠栏杆撑着。', 'dusk'],
  ['秋天掉在地上的样子。', 'maple'],
  ['客户家的两只小狗，不太配合。', 'dogs'],
  ['蜜蜂比我忙。', 'bee'],
]

/** A photograph a day: a list long enough to scroll. */
const diaryDays = 500

export default function () {
  // The defaults turn whatever a post leaves out into an empty list or string, so each journal is
  // added with the same set of fields.
  for (const {
    userId,
    ago,
    content,
    photos = [],
    video = '',
    place = '',
    goodsIds = [],
    likes,
    comments = [],
  } of posts) {
    const time = now() - ago * day
    const journal = journals.add({
      userId,
      content,
      images: photos.map(photo),
      video,
      addressName: place,
      time,
      goodsIds,
    })
    like(journal, likes)
    // Comments follow the post at intervals of 20 minutes. The newest post is 0.1 days old, which
    // is 144 minutes, so an eighth comment there would be dated in the future.
    comments.forEach(([author, text], index) =>
      journalComments.add({
        aboutId: journal.id,
        userId: author,
        content: text,
        commentId: 0,
        callUserId: 0,
        time: time + ((index + 1) * hour) / 3,
      }),
    )
  }
  // Counts down so that the newest entry is added first: day 500 is 0.2 days old, day 1 is 499.2.
  for (let count = diaryDays; count > 0; count--) {
    // The 11 texts take turns: day 500 leaves 5 and gets the dune, and day 499 the one before it
    // in the list.
    const [text, name] = diary[count % diary.length]
    const journal = journals.add({
      userId: 1002,
      content: `每日一拍 · 第 ${count} 天\n${text}`,
      images: [photo(name)],
      video: '',
      addressName: '',
      time: now() - (diaryDays - count + 0.2) * day,
      goodsIds: [],
    })
    // Between 0 and 16 likes; day 500 gets 7, and every seventeenth day none.
    like(journal, count % 17)
  }
}

/** So many people do, the author not among them. */
function like(journal: StoredJournal, count: number) {
  // 7 and 36 share no divisor, so each id from 1001 to 1036 turns up exactly once, in an order
  // that starts elsewhere for different authors. For user 1001 it begins 1030, 1001, 1008, 1015.
  const people = Array.from({ length: 36 }, (_, index) => 1001 + ((index * 7 + journal.userId) % 36))
  // The author is removed before the cut, so the count isn't one short: 3 likes for user 1001 come
  // from 1030, 1008 and 1015.
  const others = people.filter((id) => id !== journal.userId).slice(0, count)
  others.forEach((id) => journalLikes.add(journal, { id }))
}

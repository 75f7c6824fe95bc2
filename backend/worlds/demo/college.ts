/*
 * Seeds the college with categories, articles and two banners. Articles are added from the oldest
 * to the newest: 24 weekly issues first, then the seven leads. The first banner finds its article
 * by counting back from the end, so it depends on that order.
 */
import { articleBanners, articleCategories, articles } from '../../college-service/articles'
import { day, now } from '../../world'
import { photo } from '../pictures'

/**
 * The position plus one becomes the id, and the leads refer to it by that number. Nothing is filed
 * under the fifth.
 */
const categories = ['社群运营', '开店卖货', '直播技巧', '名片与人脉', '平台公告']

/** Category, title, cover, first paragraph. */
const leads: [number, string, string, string][] = [
  [1, '第一百个成员之前，群主只做三件事', 'lake', '欢迎每一个人，回答每一个问题，每周办一次固定的事。'],
  [1, '群里没人说话怎么办', 'coffee', '先别发红包。问一个大家都答得上来的小问题。'],
  [1, '付费社群定价：从 9.9 到 999', 'city-night', '价格不是门槛，是承诺。你承诺什么，就定什么价。'],
  [2, '一张好的商品主图长什么样', 'citrus', '干净的背景，一个主角，一束侧光。'],
  [2, '两人拼团，怎么算才不亏', 'cups', '把返现当成广告费来算，账就清楚了。'],
  [3, '开播前的十分钟清单', 'drum', '电量、网络、灯光、第一句话。'],
  [4, '名片上的签名写什么', 'brushes', '写你能帮别人解决的那件事。'],
]

const body = (lead: string, image: string) =>
  `<p>${lead}</p><p><img src="${photo(image)}" alt=""></p><h3>先做，再改</h3><p>很多群主想等一切准备好了再开始。真正有用的办法，是今天就做一件小事：给三位老朋友发一条消息，邀请他们进来聊一个具体的问题。</p><video src="bucket://demo/videos/lake.mp4" poster="bucket://demo/videos/tea.jpg" controls></video><h3>把时间固定下来</h3><p>每周六下午两点，或者每晚九点半。固定的时间比精彩的内容更能留住人。</p><p>你也可以在商学院里搜索“社群”，看看其他群主的做法。</p>`

export default function () {
  categories.forEach((name, place) => articleCategories.add({ id: place + 1, name }))
  // Older articles get higher counts: seven days give 820 + 7 * 37 = 1079 views and 50 likes.
  const add = (categoryId: number, title: string, image: string, lead: string, days: number) =>
    articles.add({
      categoryId,
      title,
      coverImage: photo(image),
      content: body(lead, image),
      createTime: now() - days * day,
      virtualView: 820 + days * 37,
      actualView: 0,
      virtualLike: 36 + days * 2,
    })
  // One category has more than a page.
  for (let issue = 1; issue <= 24; issue++) {
    // The first issue is 193 days old and the last 32, so the whole series is older than the
    // leads. The topic goes round in fours, starting with the second, since 1 % 4 is 1.
    add(
      1,
      `社群周刊第 ${issue} 期：${['开场', '提问', '活动', '复盘'][issue % 4]}的学问`,
      'forest',
      '本期只讲一件事。',
      200 - issue * 7,
    )
  }
  leads.forEach(([categoryId, title, image, lead], place) => add(categoryId, title, image, lead, 7 - place))
  // The first of the seven leads, which were added last. Adding or removing a lead means changing
  // this number too.
  const first = articles.rows.at(-7)!
  articleBanners.add({
    title: first.title,
    cover: photo('sunrise'),
    url: `/pages/personal/personalSchoolDetail?id=${first.id}`,
  })
  articleBanners.add({
    title: '关注公众号，社群消息不错过',
    cover: photo('pier'),
    url: 'bucket://../qvmr-static/officialAccount.html',
  })
}

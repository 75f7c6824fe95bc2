/*
 * Adds two demands of user 1001 to circle 3001, one with an illustrated article and goods of shop
 * 2001, the other with files and a long discussion. Only the second is kept in a variable, because
 * the comments need its id. They come in two layers: 46 that stand alone, then an exchange filed
 * under the last of these. Ages in minutes fall from step to step, so nothing is older than what
 * it answers.
 */
import { demandComments, newDemand } from '../../circle-service/demands'
import { goods } from '../../goods-service/goods'
import { hour, now } from '../../world'
import { photo } from '../pictures'

export const after = ['communities', 'goods', 'discussions']

const picture = (name: string) => `<p><img src="${photo(name)}" /></p>`

const article = `
<h3>一、我们在找什么</h3>
<p>岚山茶舍今年要把春茶带进十二家城市小店。每家店一面茶墙、一张三米长的桌，和一位会讲茶的人。现在差的是：<strong>木作、灯光和陶器</strong>三位合作伙伴。</p>
${picture('pavilion')}
<p>第一家店开在西湖边，木结构已经立好，五月底前完成内装。图里是亭子的原貌，我们会保留梁柱，只换地面。</p>
<h3>二、看看炒茶的火候</h3>
<p>合作之前，先来看一锅茶。杀青的三分钟决定了整家店的味道。</p>
<video src="bucket://demo/videos/tea.mp4" poster="bucket://demo/videos/tea.jpg"></video>
<h3>三、材料和颜色</h3>
<p>木头用本地榉木，不上色漆；灯光色温 2700K；器物以青灰、米白为主。</p>
${picture('cups')}
${picture('forest')}
<h3>四、怎么合作</h3>
<p>先做一家样板店，费用各自报价、公开比较。样板店满意，余下十一家一起签。定金三成，完工付清。</p>
${picture('lake')}
<p>有兴趣的朋友，请在评论里留下作品和档期，或者周六下午两点来龙井路 88 号当面聊。</p>`

const plan = `【合作内容】
春茶礼盒 3000 套的设计、打样与印刷，五月二十日前交货。

【对包装的要求】
1，外盒用再生纸，单色印刷，不覆膜；
2，内衬不用塑料，罐身可以重复使用；
3，每盒附一张手写体茶单，介绍山场和制茶人。

【时间】
四月十日前交初稿，十五日选定两家打样，二十五日定稿。

【颜色和材质】
盒盖青灰，罐身米白，茶单用本色手工纸。摸上去要有纸的纹理，不要亮面，也不要烫金。

【我们自己准备的】
1，山场和制茶人的照片，可以直接用；
2，茶单的文字，三月底定稿；
3，两只往年的礼盒，寄给每一位报价的朋友参考。

【收货】
送到龙井路 88 号，每箱二十套，箱外注明批次。破损率超过百分之一的批次，需要补足。

【报价方式】
请按附件里的清单分项报价。打样费我们承担，不论最后是否选中。

详细的尺寸、颜色和往年样品的照片都在附件里，有疑问直接在下面问。`

const answers = [
  '清单收到了，周三前给报价。',
  '再生纸有没有指定的克重？',
  '罐子能不能换成竹制的？',
  '我们做过类似的，稍后发样品照片。',
  '印刷可以用大豆油墨，颜色更柔和。',
  '三千套分两批交可以吗？',
  '茶单的手写体有字体授权吗？',
  '请问需要开专票吗？',
]

export default function () {
  const circle = { circleId: 3001 }
  // The shop's goods must exist by now; with fewer than three the list is just shorter.
  const goodsIds = goods.rows
    .filter(({ shopId }) => shopId === 2001)
    .slice(0, 3)
    .map(({ id }) => id)
  newDemand({
    ...circle,
    userId: 1001,
    title: '十二家城市茶室，寻找一起做事的人',
    time: now() - 20 * 60_000,
    goodsIds,
    content: '木作、灯光、陶器三位合作伙伴，先做一家样板店，满意再一起做完十二家。',
    images: [photo('pavilion')],
    article: { html: article, cover: photo('pavilion') },
  })
  const packaging = newDemand({
    ...circle,
    userId: 1001,
    title: '春茶礼盒找包装设计和印刷',
    content: plan,
    time: now() - 40 * 60_000,
    images: ['blossom', 'brushes', 'cups', 'forest', 'lake', 'pavilion'].map(photo),
    files: [
      { url: 'bucket://demo/files/packaging.pdf', fileName: '春茶礼盒包装说明', fileFormat: 'pdf' },
      { url: 'bucket://demo/files/prices.csv', fileName: '分项报价清单', fileFormat: 'csv' },
    ],
  })

  const say = (userId: number, content: string, minutesAgo: number, commentId = 0, callUserId = 0) =>
    demandComments.add({
      aboutId: packaging.id,
      userId,
      content,
      time: now() - (minutesAgo * hour) / 60,
      commentId,
      callUserId,
    })
  // Steps of 3 through 8 answers use each one before repeating: 0, 3, 6, 1, 4, 7, 2, 5. Authors
  // run from 1004 to 1033 and then start over, and ages fall from 38 to 15.5 minutes, within the
  // demand's 40.
  const said = Array.from({ length: 46 }, (_, place) =>
    say(1004 + (place % 30), answers[(place * 3) % answers.length], 38 - place / 2),
  )
  // This is place 45: user 1019 with answers[7], a question that the replies below fit. Another
  // length here or in answers would pick a different one.
  const { id: questionId, userId: asker } = said[said.length - 1]
  // Twelve rounds from 14 to 3 minutes ago, the asker half a minute after each answer, so the
  // youngest reply is 2.5 minutes old.
  for (let minutesAgo = 14; minutesAgo > 2; minutesAgo--) {
    say(1001, '可以的，写在报价里就好。', minutesAgo, questionId, asker)
    say(asker, '明白，那我再算一遍。', minutesAgo - 0.5, questionId, 1001)
  }
}

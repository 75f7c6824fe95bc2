import { categoryNamed } from '../../goods-service/catalogue'
import { newShop } from '../../shop-service/shops'
import { putOnSale, variants } from '../goods'

const picture = 'bucket://demo/photos/coffee.jpg'
const prices = { preferentialPrice: 10000, originalPrice: 12000 }

/** Two shops. The first one's tea comes in two sizes and two packages, of which one pair doesn't exist. */
export default function () {
  newShop({ id: 2001, userId: 1001, shopName: '岚山茶业', logo: picture })
  newShop({ id: 2002, userId: 1002, shopName: '禾木咖啡', logo: picture })
  const tea = putOnSale({
    ...prices,
    id: 200101,
    shopId: 2001,
    title: '明前龙井',
    coverImage: picture,
    isRecommended: true,
    coverVideo: 'bucket://demo/videos/tea.mp4',
    serviceIds: [1, 5],
    frankingPrice: 800,
    goodsClassifyId: categoryNamed('绿茶'),
    ...variants({ 净含量: { '250g': 0, '500g': 9000 }, 包装: { 简装: 0, 礼盒: 3000 } }, prices),
  })
  tea.skus.pop()
  for (const [id, shopId, title] of [
    [200102, 2001, '高山百花蜜'],
    [200201, 2002, '禾木马克杯'],
  ] as const)
    putOnSale({ ...prices, id, shopId, title, coverImage: picture, isRecommended: true })
}

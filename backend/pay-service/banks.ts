/**
 * Builds the lists of banks and branches from names and cities, with ids that follow from the
 * position: an insertion renumbers whatever comes after it.
 */
const names = [
  '中国工商银行 中国农业银行 中国银行 中国建设银行 交通银行 中国邮政储蓄银行 招商银行 中信银行 浦发银行',
  '民生银行 兴业银行 平安银行 光大银行 华夏银行 广发银行 浙商银行 渤海银行 恒丰银行',
  '杭州银行 宁波银行 上海银行 北京银行 江苏银行 南京银行 成都银行 长沙银行',
].flatMap((line) => line.split(' '))
const cities = ['杭州', '上海', '北京', '广州', '深圳', '成都', '南京', '苏州']

/**
 * Ids start at 1; the second bank's third branch gets 2 * 100 + 2 = 202.
 */
export const banks = names.map((bankName, index) => ({ id: index + 1, bankName }))

/** The banks' branches, one in each city. */
export const branches = names.flatMap((name, place) =>
  cities.map((city, index) => ({ id: (place + 1) * 100 + index, bank: `${name}${city}分行营业部` })),
)

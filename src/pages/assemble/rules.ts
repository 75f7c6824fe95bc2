/** What a keeper promises to buyers and sharers, in percent of the price. */
export const rules = [
  {
    field: 'cashbackProportion',
    before: '满2人,每人返现销售额的',
    bound: '（不超过销售额20%）',
    most: 20,
    missing: '请填写返现比例，且不超过20%',
    example: '举例：若销售价为100元，设置返现8%，则满人拼成功，订单完成后，给用户返现8元',
  },
  {
    field: 'oneDistributionProportion',
    before: '设置一级分销佣金',
    bound: '（不超过销售额20%）',
    most: 20,
    missing: '请填写一级分销佣金比例，且不超过20%',
    example:
      '举例：用户分享您的商品，若用户的好友通过用户分享二维码或链接进入购买成功，当订单完成后，即给用户奖励销售额的百分比（不超过20%）作为一级分销佣金奖励（若销售价是100元，设置20%，即一级分销佣金为20元奖励）',
  },
  {
    field: 'twoDistributionProportion',
    before: '设置二级分销佣金',
    bound: '（不超过销售额10%）',
    most: 10,
    missing: '请填写二级分销佣金比例，且不超过10%',
    example:
      '举例：用户的好友分享您的商品，若好友的好友通过好友分享二维码或链接进入购买成功，当订单完成后，即给用户奖励销售额的百分比（不超过20%）作为一级分销佣金奖励，给用户的好友奖励销售额的百分比（不超过10%）作为二级分销佣金奖励。（若销售价是100元，设置10%，即二级分销佣金为10元奖励）',
  },
] as const

/** The room that albums have, by the level of membership. */
export const albumSpaces = [
  '普通用户，一个相册，500M存储空间',
  '黄金（个人）会员10G存储空间',
  '铂金（企业）会员100G 存储空间',
  '钻石（招商版）会员1T存储空间',
]

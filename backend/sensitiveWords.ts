import { Refusal } from './reply'

const words = ['赌博', '博彩', '六合彩', '色情', '裸聊', '毒品', '冰毒', '枪支', '代开发票', '办假证']

/** With it go the words that were found. */
const sensitive = 2222

/** What everybody gets to read holds none of the words that the law forbids. */
export function refuseSensitive(...texts: string[]) {
  const list = words.filter((word) => texts.some((text) => text.includes(word)))
  if (list.length) throw new Refusal(`内容存在敏感词~${list.join(',')}`, sensitive, undefined, { list })
}

/*
 * Answers with 21 template pictures whose ids and file names start at 1.
 */
import { getCardTemplateBackgroundList } from '@/api/user-service'
import { answer } from '../call'

answer(getCardTemplateBackgroundList, () =>
  Array.from({ length: 21 }, (_, place) => ({
    id: place + 1,
    url: `bucket://vrn-images/template/${place + 1}.jpg`,
  })),
)

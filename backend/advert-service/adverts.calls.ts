import { saveSeeAdvertRecord } from '@/api/advert-service'
import { answer } from '../call'
import { adverts, advertViews } from './adverts'

answer(saveSeeAdvertRecord, ({ advertId }, viewer) => {
  const advert = adverts.existing(advertId)
  if (viewer) advertViews.add(advert, viewer)
  else advertViews.addStrangers(advert, 1)
})

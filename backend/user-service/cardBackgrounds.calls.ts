/*
 * Answers the request for card backgrounds with one fixed list.
 */
import { getCardBackgroundList } from '@/api/user-service'
import { answer } from '../call'
import { cardBackgrounds } from './cardBackgrounds'

answer(getCardBackgroundList, () => cardBackgrounds)

import { on } from '../../../../framework/runtime/events'
import { getUserField } from '../../../core/player/userField'

/** Events whose panel found nothing free any more, each for the player who looked. */
const emptied = new Set<string>()

const keyOf = (activity: string) => `${getUserField('uId')} ${activity}`

/** Until the player has looked, something is thought to be there. */
export const mayHaveGifts = (activity: string): boolean => !emptied.has(keyOf(activity))

/** Ahead of the badges, which hear the same. */
const beforeBadges = 1

on(
  'commActGiftPacks_upDate_canGet',
  (activity: string, canGet: boolean) => {
    if (canGet) emptied.delete(keyOf(activity))
    else emptied.add(keyOf(activity))
  },
  null,
  beforeBadges,
)

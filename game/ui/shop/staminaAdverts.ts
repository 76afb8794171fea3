import { PropModel } from '../../core/items/propModel'
import { paidRequest } from '../../core/net/payments'
import { isReply } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { StaminaStatEvent as spot } from '../../core/report/statEvents'
import { isOver } from '../../core/time/gameDay'
import { paramNumber } from '../../core/util/param'
import { PropId } from '../../shared/propIds'
import { type AdSpots, AdvertOffer } from './adverts'

/** What an advert brings, and how many a day do. */
export const staminaOfAdvert = (): number => paramNumber('adphy')
export const advertsOfDay = (): number => paramNumber('ad')
export const advertsLeft = (): number => advertsOfDay() - (getUserField('phyAd') ?? 0)

const spots: AdSpots = [spot.tili1, spot.tili2, spot.tili3, spot.tili4]

/** Stamina for watching adverts. */
export class StaminaAdverts {
  private readonly adverts = new AdvertOffer(() => spots)

  /** The publisher counts how often players could have watched one. */
  offer(): void {
    if (advertsLeft() > 0) this.adverts.tell()
  }

  /** How much more the player has; nothing when it came to nothing. Patrons of the year need not watch. */
  async watch(): Promise<{ gain: number; isWatched: boolean } | undefined> {
    const isWatched = isOver(getUserField('tq2').time)
    if (isWatched && !(await this.adverts.watch())) {
      this.offer()
      return undefined
    }
    const before = PropModel.getNum(PropId.tili)
    if (!isReply(await paidRequest('u.aa'))) return undefined
    return { gain: PropModel.getNum(PropId.tili) - before, isWatched }
  }
}

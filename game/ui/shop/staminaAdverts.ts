import { getConfig } from '../../../framework/data/tables'
import { PropId } from '../../core/const/items'
import { PropModel } from '../../core/items/propModel'
import { paidRequest } from '../../core/net/payments'
import { isReply } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { StaminaStatEvent as spot } from '../../core/report/statEvents'
import { adSpotStat } from '../../core/report/statReport'
import { type AdOutcome, playRewardedAd } from '../../core/session/rewardedAd'
import { setSessionValue } from '../../core/session/sessionValues'
import { isOver } from '../../core/time/gameDay'

const param = (name: string) => Math.trunc(Number(getConfig('param_json', `${name}.value`, 0)))

/** What an advert brings, and how many a day do. */
export const staminaOfAdvert = (): number => param('adphy')
export const advertsOfDay = (): number => param('ad')
export const advertsLeft = (): number => advertsOfDay() - (getUserField('phyAd') ?? 0)

/** Stamina for watching adverts. */
export class StaminaAdverts {
  private isWatching = false

  /** The publisher counts how often players could have watched one. */
  offer(): void {
    if (!this.isWatching && advertsLeft() > 0) adSpotStat(spot.tili1)
  }

  /** How much more the player has; nothing when it came to nothing. Patrons of the year need not watch. */
  async watch(): Promise<{ gain: number; isWatched: boolean } | undefined> {
    const isWatched = isOver(getUserField('tq2').time)
    if (isWatched && !(await this.play())) return undefined
    const before = PropModel.getNum(PropId.tili)
    if (!isReply(await paidRequest('u.aa'))) return undefined
    return { gain: PropModel.getNum(PropId.tili) - before, isWatched }
  }

  private async play(): Promise<boolean> {
    adSpotStat(spot.tili2)
    // Counted as soon as the advert is on the screen.
    setSessionValue('wait_ad', spot.tili3)
    this.isWatching = true
    const outcome = await new Promise<AdOutcome>((resolve) => void playRewardedAd(null, resolve))
    this.isWatching = false
    if (outcome === 'success') adSpotStat(spot.tili4)
    else this.offer()
    return outcome === 'success'
  }
}

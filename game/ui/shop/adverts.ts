import { adSpotStat } from '../../core/report/statReport'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { type AdOutcome, playRewardedAd } from '../../core/session/rewardedAd'
import { setSessionValue } from '../../core/session/sessionValues'

/** What the publisher counts: the offer was on the screen, it was taken, the video began, it was seen to its end. */
export type AdSpots = readonly [offered: number, taken: number, showing: number, watched: number]

/** Whose video is on the screen. Who leaves in the middle of one never comes to its end. */
const watched = new Set<object>()
onSessionEnd(() => watched.clear())

/** An offer to watch an advert for something. Where the publisher does not count it, it has no spots. */
export class AdvertOffer {
  constructor(private readonly spots: () => AdSpots | undefined) {}

  /** The offer is on the screen. While the video covers it, it is not. */
  tell(): void {
    const spots = this.spots()
    if (spots && !watched.has(this)) adSpotStat(spots[0])
  }

  /** Whether it was watched to the end. */
  async watch(): Promise<boolean> {
    const spots = this.spots()
    if (spots) {
      adSpotStat(spots[1])
      // Counted as soon as the advert is on the screen.
      setSessionValue('wait_ad', spots[2])
    }
    watched.add(this)
    const outcome = await new Promise<AdOutcome>((resolve) => void playRewardedAd(null, resolve))
    watched.delete(this)
    if (spots && outcome === 'success') adSpotStat(spots[3])
    return outcome === 'success'
  }
}

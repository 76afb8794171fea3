import { getSocket } from '../../../framework/net/socket'
import { on } from '../../../framework/runtime/events'
import { platformPort } from '../../../framework/runtime/platformPort'
import { inSession } from './onSessionEnd'

export type AdOutcome = 'success' | 'fail'

const rewardedVideo = 2

/** Shows an advert before a reward. Where the edition has none, the player is rewarded all the same. */
export async function playRewardedAd(
  options?: { adType?: number } | null,
  callback?: ((outcome: AdOutcome) => void) | null,
): Promise<void> {
  const showAdvert = platformPort.getConstant('AD')
  if (!showAdvert) {
    callback?.('success')
    return
  }
  // The reward is not for a player who came since.
  const tell = inSession((outcome: AdOutcome) => callback?.(outcome))
  let outcome: unknown
  try {
    outcome = await showAdvert(options?.adType || rewardedVideo)
  } catch (error) {
    // Whoever waits for the outcome takes no further taps.
    console.warn('An advert failed', error)
  }
  if (outcome === 'success') whenConnected(() => tell('success'))
  else tell('fail')
}

/** The reward is asked for at once, and phones drop connections while an advert covers the game. */
function whenConnected(fn: () => void): void {
  if (getSocket().connected) {
    fn()
    return
  }
  const waiting = on('socket_connected', () => {
    waiting.dispose()
    fn()
  })
}

import { guard } from '../events/failures'
import { addSleep } from '../time/clock'
import { holdTweens } from '../time/tween'
import { lifecycle } from './capabilities'

/** Follows the page to the background and back, and tells whoever lives by it. Gives the function that ends it. */
export function followVisibility(changed: (visible: boolean) => void): () => void {
  let wall = Date.now()
  let clock = performance.now()

  const follow = () => {
    const visible = !document.hidden
    if (visible) {
      // Half a second of difference is the two clocks' own inexactness.
      const slept = Date.now() - wall - (performance.now() - clock)
      if (slept > 500) addSleep(slept)
    }
    wall = Date.now()
    clock = performance.now()
    holdTweens(!visible)
    guard(() => changed(visible))
    guard(() => (visible ? lifecycle.onResume?.() : lifecycle.onPause?.()))
  }

  holdTweens(document.hidden)
  document.addEventListener('visibilitychange', follow)
  return () => document.removeEventListener('visibilitychange', follow)
}

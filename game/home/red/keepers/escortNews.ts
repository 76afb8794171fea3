/*
 * Tells the player when the robbery count in the escort block has risen since it was last seen.
 */
import { cache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import { getBlock } from '../../../core/net/getBlock'
import { onSessionEnd } from '../../../core/session/onSessionEnd'
import { screens } from '../../../core/session/screens'

const block = 'Escort.getInfo'
const robberies = () => getBlock(block)?.i?.snatchCount

/** What the player knows of already. */
let told: number | undefined

onSessionEnd(() => {
  told = undefined
})

function tell(): void {
  const count = robberies()
  // The first count is only remembered: undefined to 2 is silent, 2 to 3 shows 3.
  if (told !== undefined && count !== undefined && count > told)
    screens.tooltip(tr('main@escortSnatchCount', { v: count }))
  told = count
}

cache.onCache(block, tell)
cache.onChange(block, tell)

/*
 * Keeps a copy of the double reward counts from just before the cached block changes and compares
 * it with the counts after. A count that fell to zero leads to one question, and a yes opens the
 * first competition selling that reward that is not over.
 */
import { cache } from '../../../framework/data/cache'
import type { Disposable } from '../../../framework/runtime/disposable'
import { objects } from '../../../framework/runtime/objects'
import { getBlock } from '../net/getBlock'
import { rankOpeners } from '../openers/catalogue'
import { screens } from '../session/screens'
import { playerPorts } from './playerPorts'

const buffs = 'AwardBuff.getInfo'

type Counts = Record<string, number>
/**
 * Copied, so that a later change to the block cannot alter the counts held as `before`.
 */
const read = () => objects.deepClone(getBlock(buffs)?.i ?? {})

/** Offers the way to more when a double reward runs out while a competition sells it. */
export function watchDoubleBuffs(disposeArr: Disposable[]): void {
  let before: Counts = {}
  cache.onBeforeChange(
    buffs,
    () => {
      before = read()
    },
    null,
    disposeArr,
  )
  cache.onChange(buffs, () => void offerRefill(before, read()), null, disposeArr)
}

async function offerRefill(before: Counts, after: Counts): Promise<void> {
  for (const [key, count] of Object.entries(before)) {
    // 3 to 0 counts as run out; 3 to 1, or a key gone from `after`, does not.
    const sellers = count > 0 && after[key] === 0 ? playerPorts.sellersOfDouble(key) : undefined
    if (!sellers) continue
    const seller = sellers.find(({ isActOver }) => !isActOver)
    // Ends the whole search: further keys are not looked at, so one change asks at most once.
    if (!seller) return
    const answer = await screens.confirm({
      text: 'main@doubleBuffTip3',
      title: 'main@doubleBuffTitle',
      yes: 'main@go',
    })
    // Looked at again, as the competition can end while the box is open.
    if (answer === 'yes' && !seller.isActOver) await rankOpeners.openRankActivity('info', seller.id, true)
    return
  }
}

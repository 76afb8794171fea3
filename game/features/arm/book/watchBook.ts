import { type CacheKey, cache } from '../../../../framework/data/cache'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { getTypeId } from '../../../../framework/runtime/typeId'
import { CallLaterWatch } from '../../../core/view/callLaterWatch'

interface Watcher {
  isEnter: boolean
  disposeArr: Disposable[]
}

/** Once a frame while the player's treasures change, or what these grow by: fights count on behind every view. */
export function watchBook(
  view: Watcher,
  refresh: () => unknown,
  blocks: CacheKey[] = ['Booty.getList', 'Achieve.getList'],
): void {
  // A page may open while the one before it fades out.
  const key = `armBook_${getTypeId(view)}`
  const callback = () => view.isEnter && refresh()
  const trigger = CallLaterWatch.addWatch({ key, callback })
  for (const block of blocks) {
    cache.onChange(block, trigger, null, view.disposeArr)
    cache.onCache(block, trigger, null, view.disposeArr)
  }
  view.disposeArr.push({ dispose: () => CallLaterWatch.clearWatch(key) })
}

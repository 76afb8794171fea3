import { cache } from '../../../framework/data/cache'
import { DataCenter } from '../../../framework/data/models/dataCenter'
import { put } from '../../../framework/runtime/events'
import type { BagItem } from '../../shared/userRecord'
import { getBlock } from './getBlock'

const bag = 'Bag.getList'

/** Puts a bag in the place of the cached one and makes every view read it again. */
export function replaceBag(items: BagItem[]): void {
  const known = new Set((getBlock(bag)?.l ?? []).map(({ cId }) => cId))
  if (items.length !== known.size || items.some(({ cId }) => !known.has(cId))) forgetModels()
  cache.set(bag, { l: items })
  cache._updateBoardcast.put(bag, {})
  put('Reset.Bag.getList')
}

/** Models follow single changes only; after a wholesale one they are made anew when somebody asks for them. */
function forgetModels(): void {
  for (const [id, store] of DataCenter._dataMap) {
    if (store.info.moddo !== bag) continue
    store.dispose()
    DataCenter._dataMap.delete(id)
  }
}

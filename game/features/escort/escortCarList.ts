/*
 * Keeps which order is being looked at and works out which orders are open to the player. The
 * selection lives in one shared instance, so panel and list items agree on it, and it falls back
 * to 0 when the session ends.
 */
import { getConfig } from '../../../framework/data/tables'
import { singleton } from '../../../framework/runtime/singleton'
import { getBlock } from '../../core/net/getBlock'
import { checkCondition } from '../../core/player/conditions'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import type { EscortOrder, EscortRecord } from '../../shared/escort'

/** The orders that the player may take, and the one that he looks at. */
export class EscortCarList {
  static get Instance(): EscortCarList {
    return singleton(EscortCarList)
  }

  /** 0 for none. */
  curSelId = 0

  constructor() {
    onSessionEnd(() => {
      this.curSelId = 0
    })
  }

  /** The nearest way first. */
  getList(): number[] {
    // Orders without a map row drop out before the sort, which therefore reads lv unchecked.
    return Object.values(getConfig<Record<string, EscortOrder>>('escort_json') ?? {})
      .map(({ id, mapid }) => ({ id, map: getConfig('map_json', mapid) }))
      .filter(({ map }) => map && checkCondition({ taskId: map.entTaskId }, false))
      .sort((a, b) => a.map!.lv - b.map!.lv)
      .map(({ id }) => id)
  }
}

export const orderOf = (id: number): EscortOrder | null => getConfig<EscortOrder | null>('escort_json', id)

/**
 * Without a record this is an empty object, so callers may destructure it and find status
 * undefined.
 */
export const ownCart = (): Partial<EscortRecord> => getBlock('Escort.getInfo')?.i ?? {}

import { cache } from '../../framework/data/cache'
import { on } from '../../framework/runtime/events'
import { checkRes } from '../core/activity/activityConfigs'
import { getActBuyTable } from '../core/activity/eventCatalogue'
import type { Asked } from '../core/net/replies'
import { keepBlock } from '../core/net/requests'
import { capitalize } from '../core/view/wording'
import type { PalaceKind, PalaceVisit } from '../shared/events/palace'
import { askFor } from './askFor'

declare module '../../framework/runtime/events' {
  interface BusEvents {
    on_reset_palace: true
    on_reset_crossPalace: true
  }
}

const tables: Record<PalaceKind, string> = {
  palace: 'visit_capital_json',
  crossPalace: 'visit_cross_capital_json',
}
const prefixes = { palace: 'ac.p', crossPalace: 'ac.cp' } as const

/** The player's nights in the palace, of one kind: its requests, and what the client keeps of it. */
class PalaceVisits {
  readonly table: string
  /** Of its visit in the cache. */
  readonly key: `${string}.getInfo`

  constructor(readonly kind: PalaceKind) {
    this.table = tables[kind]
    this.key = `${capitalize(kind)}.getInfo`
    // The page of its packs also opens from the bag.
    on(`on_reset_${kind}`, () =>
      Promise.all([this.refresh(), checkRes(this.table), checkRes(getActBuyTable(kind)!)]),
    )
  }

  get visit(): PalaceVisit | undefined {
    return cache.get<PalaceVisit | undefined>(this.key)
  }

  ask<What extends string>(what: What, p: object = {}) {
    const route = this.route(what)
    return askFor<typeof route>(route as Asked<typeof route>, p)
  }

  route<What extends string>(what: What) {
    return `${prefixes[this.kind]}${what}` as const
  }

  /** False: it could not be learnt. Packs are asked for when they show again. */
  async refresh(): Promise<boolean> {
    const reply = await this.ask('a')
    if (reply) keepBlock(this.key, reply, this.route('a'))
    cache.reset('VCGift.getList')
    return !!reply
  }
}

export const palaceVisits: Record<PalaceKind, PalaceVisits> = {
  palace: new PalaceVisits('palace'),
  crossPalace: new PalaceVisits('crossPalace'),
}

/*
 * Reads the ids of the rank table, splits them into competitions of the own server and those
 * between servers, and hands out one model for each id. A model is made when first asked for and
 * kept until the session ends, so a ranking loaded into it is there for the next caller. Lists are
 * put together at each call, because what is open depends on the server clock.
 */
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { singleton } from '../../../framework/runtime/singleton'
import { findActivity } from '../../core/activity/activityList'
import { isEntranceOpen } from '../../core/gates/entrances'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { serverNow } from '../../core/time/serverClock'
import { registerGlobal } from '../../core/util/registerGlobal'
import { isCrossId } from '../../shared/entrances'
import { RushTopModel } from './rushTopModel'

const scoreTips: Record<string, string | undefined> = {
  levelRank: 'activity@Tlevel',
  shenbingRank: 'activity@Tshenbinglevel',
}

/** All competitions for places. */
export class RushTopManager {
  /** The one that the player looks at. */
  curSel = ''
  private readonly models = new Map<string, RushTopModel>()

  /** Those of the own server. Names without "Rank" are tables of points. */
  get listIDS(): string[] {
    return allIds().filter((id) => !isCrossId(id) && id.includes('Rank'))
  }

  get crossListIDS(): string[] {
    return allIds().filter(isCrossId)
  }

  getList(kind: 'all' | 'normal' | 'cross' = 'all'): RushTopModel[] {
    const ids = [...(kind === 'cross' ? [] : this.listIDS), ...(kind === 'normal' ? [] : this.crossListIDS)]
    // Closed ids are dropped first, so that no model is made for them here.
    const open = ids.filter((id) => this.isOpen(id)).map((id) => this.getModel(id))
    return open.sort((a, b) => a.sort - b.sort)
  }

  getModel(id: string): RushTopModel {
    let model = this.models.get(id)
    if (!model) this.models.set(id, (model = new RushTopModel(id)))
    return model
  }

  isOpen(id: string): boolean {
    const record = findActivity(id)
    const now = serverNow()
    // Stays open past the end while rewards can be taken, and both bounds are exclusive. With
    // start 100, end 200 and awardEnd 250 it is open at 101 and at 249 but not at 250; without an
    // awardEnd it closes at 200.
    return !!record && isEntranceOpen(id) && record.start < now && now < (record.awardEnd ?? record.end)
  }

  getScoreTipTitle(v: number | string): string | undefined {
    const text = scoreTips[this.curSel]
    // A selection that has no entry in `scoreTips` gives undefined, and nothing is translated.
    return text && tr(text, { v })
  }

  get isGuild(): boolean {
    return this.curSel === 'guildFpRank'
  }

  dispose(): void {
    this.models.clear()
    this.curSel = ''
  }
}
registerGlobal('RushTopManager', RushTopManager)
onSessionEnd(() => singleton(RushTopManager).dispose())

const allIds = () => Object.keys(getConfig<object | null>('activity_rank_json') ?? {})

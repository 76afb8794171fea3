/*
 * Turns the cached partner records and the configuration tables into answers about partners: who
 * has joined, who can join or learn, what strength they give and what an invitation costs. A model
 * pairs one record, `p`, with one row of the npc table, `c`, and its getters work out their result
 * on each read, so a change in the cache or the bag shows without a refresh. The functions below
 * the class add up the whole list or look up one partner, and the last ones filter travel meetings
 * by building and region.
 */
import { BaseModel } from '../../../framework/data/models/baseModel'
import { DataCenter } from '../../../framework/data/models/dataCenter'
import { ModelInfo } from '../../../framework/data/models/modelInfo'
import { getConfig } from '../../../framework/data/tables'
import { platformPort } from '../../../framework/runtime/platformPort'
import { ConfPlatform } from '../../core/activity/activityTables'
import { getItemRow } from '../../core/items/itemTables'
import { PropModel } from '../../core/items/propModel'
import { getPositionRow } from '../../core/player/sectPosition'
import { uploadLog } from '../../core/report/uploadLog'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { paramNumber } from '../../core/util/param'
import { registerGlobal } from '../../core/util/registerGlobal'
import type { PartnerRecord } from '../../shared/growth/holdings'
import { FIRST_MEETING, PARTNER_NOTES } from '../../shared/growth/ids'
import type { PartnerInviteRow, PartnerLvRow, PartnerRow } from '../../shared/growth/rows/partner'
import type { TravelMeeting, TravelRow } from '../../shared/growth/rows/travel'
import { outingCost } from '../../shared/outings'
import { type Attributes, applyPerBonus, powerOf } from '../../shared/power'
import type { NpcRow } from '../../shared/world/rows'
import { tableRows } from '../tableRows'

/** Somebody who travels with the player once she has been won over. */
export class PartnerModel extends BaseModel<PartnerRecord | null, NpcRow | null> {
  static readonly info = new ModelInfo('Partner.getList', 'cId', 'cId as id', [], 'l', (id) =>
    getConfig('npc_json', id),
  )

  static get(cId: number): PartnerModel | null {
    return DataCenter.get(PartnerModel, 'cId', cId)
  }

  static getList(): PartnerModel[] {
    return DataCenter.getList(PartnerModel)
  }

  static getSortList(active = true): PartnerModel[] {
    return inOrder(PartnerModel.getList().filter(({ isActive }) => isActive === active))
  }

  /** Those who have joined or could join now, or all others. */
  static getShowList(shown = true, sort = true): PartnerModel[] {
    // Comparing with `shown` lets one test serve both halves: with false it keeps those who have
    // neither joined nor a joining item in the bag.
    const list = PartnerModel.getList().filter(({ isActive, canAct }) => (isActive || canAct) === shown)
    return sort ? inOrder(list) : list
  }

  get cId(): number {
    return this.p?.cId ?? 0
  }

  /** Intimacy. */
  get pg(): number {
    return this.p?.af ?? 0
  }

  get lv(): number {
    return this.p?.lv ?? 0
  }

  get partnerConf(): PartnerRow | undefined {
    return tableRows.row('npc_partner_lv', this.cId)
  }

  get lvList(): PartnerLvRow[] {
    return this.partnerConf?.lv ?? []
  }

  get lvConf(): PartnerLvRow | undefined {
    return this.lvList.find(({ lv }) => lv === this.lv)
  }

  get nextLvConf(): PartnerLvRow | undefined {
    // Searched by level number, not by place in the list. At the last level nothing is found, and
    // that is what stops `canLvup`.
    return this.lvList.find(({ lv }) => lv === this.lv + 1)
  }

  get quality(): number {
    return this.c?.quality ?? 0
  }

  get expCostId(): number {
    return this.partnerConf?.cost ?? 0
  }

  get exp(): number {
    return PropModel.getNum(this.expCostId)
  }

  get commonExpCostId(): number | undefined {
    return PARTNER_NOTES.find((id) => getItemRow(id)?.quality === this.quality)
  }

  get commonExp(): number {
    return PropModel.getNum(this.commonExpCostId ?? 0)
  }

  get isActive(): boolean {
    // Intimacy decides, not level: a record with `af` 0 is in the list but has not joined.
    return this.pg > 0
  }

  get actItemId(): number {
    return this.partnerConf?.act_id ?? 0
  }

  get canAct(): boolean {
    return !this.isActive && PropModel.getNum(this.actItemId) > 0
  }

  get canLvup(): boolean {
    if (!this.isActive) return false
    const row = this.lvConf
    // A joined partner whose level has no row is reported on each read, also when the read comes
    // through `isRed`, and then counts as unable to learn.
    if (!row) void uploadLog(`红颜数据异常: ${JSON.stringify(this.p)}`)
    // The price stands in the row of the level she has, not of the one she would reach. Only her
    // own item is counted here, not `commonExp`.
    return !!row && !!this.nextLvConf && this.exp >= row.exp
  }

  get isRed(): boolean {
    return this.canLvup || this.canAct
  }

  /** What she gives at her level, raised by the player's position in the sect. */
  get addData(): Attributes {
    return applyPerBonus(this.lvConf ?? {}, [getPositionRow()])
  }

  get fp(): number {
    return powerOf(this.addData)
  }

  get baseFp(): number {
    return powerOf(this.lvConf ?? {})
  }

  get inviteConf(): PartnerInviteRow | null {
    return getConfig('npc_partner_invite_json', this.cId)
  }

  /** Old friends expect more. */
  get inviteCost(): number {
    return outingCost(this.inviteConf?.cost ?? 0, this.pg)
  }
}
DataCenter.injectionModel(PartnerModel)
registerGlobal('PartnerModel', PartnerModel)

/**
 * Highest `order` first, a missing row counting as 0. `toSorted` copies, so the list handed in
 * keeps its own order.
 */
const inOrder = (list: PartnerModel[]) => list.toSorted((a, b) => (b.c?.order ?? 0) - (a.c?.order ?? 0))

/** Partners met on travels whom the player has not looked at yet. */
export class PartnerNewList {
  newList: number[] = []

  constructor() {
    onSessionEnd(() => {
      // The array is replaced, not emptied, so whoever kept the old one still sees the former
      // entries.
      this.newList = []
    })
  }
}

export const getPartnerLv = (cId: number): number => PartnerModel.get(cId)?.lv ?? 0

export function getPartnerTotalFp(): number {
  return PartnerModel.getList().reduce((sum, model) => sum + (model.isActive ? model.fp : 0), 0)
}

export function getPartnerIntimacyTotal(): number {
  return PartnerModel.getList().reduce((sum, { pg }) => sum + pg, 0)
}

/** Most invitations that wait. */
export function getInvitePointMax(): number {
  return paramNumber('randomPartnerTimes')
}

function getTravelConf(): Record<string, TravelRow> {
  return getConfig('group_new_travel_json') ?? {}
}

/** Whom one can meet in a building. */
export function getBuildingNpcAwards(buildingId: number): TravelMeeting[] {
  // A travel row may come without `npcAwards`; the default keeps such a row from putting undefined
  // into the list.
  const awards = Object.values(getTravelConf()).flatMap(({ npcAwards = [] }) => npcAwards)
  return awards.filter(
    (award) => award.buildingId === buildingId && award.eventId !== FIRST_MEETING && livesHere(award.npc),
  )
}

/** Some are known in one region only. */
function livesHere(npc: number): boolean {
  // Somebody without a partner row, or with a different region, can be met everywhere. The
  // platform's name matters for the one restricted region only.
  if (tableRows.row('npc_partner_lv', npc)?.region !== ConfPlatform.nuvahk) return true
  return ['nuvahk', 'sorvik'].includes(platformPort.getPlatformInfo().name)
}

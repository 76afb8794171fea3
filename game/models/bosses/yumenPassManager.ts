import { cache, getCache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { on } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { checkRes } from '../../core/activity/activityConfigs'
import { ActivityManager } from '../../core/activity/activityManager'
import type { CrossBoss } from '../../core/net/replies'
import { isReply, keepBlock, socketRequest } from '../../core/net/requests'
import { isGmMode } from '../../core/session/accountFlags'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { isOver } from '../../core/time/gameDay'
import type { ActivityRecord } from '../../shared/userRecord'
import { askFor } from '../askFor'
import { type BossEntry, type BossRecord, TrialBoss, type TrialKind } from './trialBoss'

const kind: TrialKind = {
  table: 'yumen_pass_cross',
  reminders: 'yumenPass',
  scene: 'yumenPass',
  block: 'CrossToken.getList',
  figures: 'yumenpass_npc_',
}

type PassRecord = BossRecord & Pick<CrossBoss, 'id'>

/** A boss of the pass. The cache holds him himself, and he his record: that is where others look for his server. */
export class YumenPassBoss extends TrialBoss {
  data: PassRecord | undefined

  constructor(id: number) {
    super(id, kind)
  }

  get conf() {
    return this.c
  }

  override get pData(): BossRecord | undefined {
    return this.data
  }

  get bossData(): BossEntry {
    return this.p
  }

  override get name(): string {
    return tr(super.name)
  }

  /** Until the very second, other than for those whom only this server knows. */
  override get isDie(): boolean {
    const { hp, nextTime } = this.bossData
    return hp <= 0 && !isOver(nextTime)
  }

  override isAlive(): boolean {
    return !this.isDie
  }

  /** Who is back already, but not in the record, has one point of health. */
  override get hpPercent(): number {
    const { hp, maxHp } = this.bossData
    return this.isDie ? 0 : (hp || 1) / (maxHp || 1)
  }

  /** True when anything changed that shows. */
  take(record: PassRecord): boolean {
    const before = this.data && this.shown()
    this.data = record
    return before !== this.shown()
  }

  private shown(): string {
    const { cd, onNum, guild } = this.data!
    const { hp, nextTime } = this.bossData
    return JSON.stringify([cd, onNum, guild, hp, nextTime])
  }
}

/** The bosses of the pass, for whom players of several servers fight. */
export class YumenPassManager {
  static get Instance(): YumenPassManager {
    return singleton(YumenPassManager)
  }

  /** The page with what can be won opens by itself the first time. */
  isOpenDetail = true
  /** The map waits meanwhile. */
  isBossInfoOpen = false
  checkRevive = false
  private models = new Map<number, YumenPassBoss>()

  constructor() {
    onSessionEnd(() => {
      this.models.clear()
      this.checkRevive = this.isBossInfoOpen = false
      this.isOpenDetail = true
    })
  }

  get bossIDS(): number[] {
    return Object.keys(getConfig('yumen_pass_cross_json') ?? {}).map(Number)
  }

  get actData(): (ActivityRecord & { servers?: number[] }) | undefined {
    return ActivityManager.getActivity('yumenPass')
  }

  getBossModel(id: number): YumenPassBoss {
    if (!this.models.has(id)) this.models.set(id, new YumenPassBoss(id))
    return this.models.get(id)!
  }

  /** True when anything changed that shows. */
  async getBossList(ids: number[] = []): Promise<boolean> {
    const checkId = isGmMode() ? this.actData?.idx : undefined
    const id = ids.length ? ids : this.bossIDS
    const p = { name: 'yumenPass', ...(id.length && { id }), ...(checkId && { checkId }) }
    const reply = await askFor('cr.a', p)
    if (!reply?.l) return false
    const l = { ...getCache<Record<string, YumenPassBoss> | undefined>(kind.block, 'l') }
    let isChanged = false
    for (const record of Object.values(reply.l as PassRecord[])) {
      const boss = this.getBossModel(record.id)
      isChanged = boss.take(record) || isChanged
      l[record.id] = boss
    }
    cache.set(kind.block, { l, p: reply.p, t: reply.t })
    return isChanged
  }

  /** Whose return the player awaits; asked once, later changes are known. Who isn't told still gets to see everybody. */
  async getBossRevive(): Promise<true> {
    if (this.checkRevive) return true
    const reply = await socketRequest('u.gns', { type: kind.reminders })
    if (!isReply(reply)) return true
    const awaited = new Set(reply.l.map(Number))
    for (const id of this.bossIDS) {
      const boss = this.getBossModel(id)
      boss.isSign = awaited.has(boss.bossId)
    }
    this.checkRevive = true
    return true
  }

  /** What the player has bought in this round; the packs themselves are asked for when they show again. */
  async getInfo(): Promise<void> {
    cache.reset('CTGift.getList')
    const reply = await askFor('ac.yc', {})
    if (reply) keepBlock('YumenPass.getInfo', reply, 'ac.yc')
  }
}

/** The page of the gifts also opens from the bag. */
on('on_reset_yumenPass', () =>
  Promise.all([
    YumenPassManager.Instance.getInfo(),
    checkRes('yumen_pass_cross_json'),
    checkRes('yumen_pass_cross_buy_json'),
  ]),
)

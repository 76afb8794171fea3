import { getCache } from '../../../../framework/data/cache'
import { getConfig } from '../../../../framework/data/tables'
import { singleton } from '../../../../framework/runtime/singleton'
import {
  checkRes,
  getCrossGuildBattleConfig,
  getGuildBattleConfig,
} from '../../../core/activity/activityConfigs'
import { ActivityManager } from '../../../core/activity/activityManager'
import type { RoundOf } from '../../../core/net/replies'
import { isReply, socketRequest } from '../../../core/net/requests'
import { onSessionEnd } from '../../../core/session/onSessionEnd'
import { learnServers, type PlaceServers } from '../../../scenes/event/placeServers'
import { type BattleId, type BattleMap, battleMapIds } from '../../../shared/events/guildBattle'

const serverKey = 'CrossGuildBattle.getServer'

/** What the battle's screens know of it, be it that of one server or of several. */
export class GuildBattleData {
  static get Instance(): GuildBattleData {
    return singleton(GuildBattleData)
  }

  actType: BattleId = 'guildBattle'
  readonly mapIds = battleMapIds
  /** By map, the guild that holds it. */
  ownerObj: Record<number, string> = {}
  /** The page about places has not opened by itself yet. */
  isOpenDetail = true
  guildName = ''
  endScore = 0
  /** Where the player is; 0 for nowhere. */
  curMapId = 0
  /** Told when he left, ahead of his record. */
  private readonly left = new Map<string, number>()

  get isCross(): boolean {
    return this.actType === 'crossGuildBattle'
  }

  get record(): RoundOf<BattleId> | undefined {
    return ActivityManager.getActivity(this.actType)
  }

  get serverData(): PlaceServers | undefined {
    return getCache<PlaceServers | undefined>(serverKey)
  }

  get baseFileName(): string {
    return this.isCross ? 'cross_guild_battle_json' : 'guild_battle_json'
  }

  get baseData(): Record<number, BattleMap> {
    return getConfig(this.baseFileName) ?? {}
  }

  get dlConf(): { guildScore: { guildScore: number }[] } | null {
    return this.isCross ? getCrossGuildBattleConfig() : getGuildBattleConfig()
  }

  /** When the player may come back to a map; it may have passed. */
  mapCd(map: number): number {
    return Math.max(this.record?.cds?.[map]?.cd ?? 0, this.left.get(`${this.actType}_${map}`) ?? 0)
  }

  setMapCd(map: number, until: number): void {
    this.left.set(`${this.actType}_${map}`, until)
  }

  /** The round's design, and where its maps are. False: that could not be learnt, and the player has been told. */
  async getInitData(): Promise<boolean> {
    await checkRes(this.baseFileName)
    return !this.isCross || learnServers(this.actType, serverKey)
  }

  async getOwnerInfo(): Promise<void> {
    const [, first] = this.mapIds
    const p = this.isCross ? { gId: this.serverData?.l[first!]?.gId } : {}
    const reply = await socketRequest('ac.at', p)
    this.ownerObj = (isReply(reply) && reply.l) || {}
  }

  reset(): void {
    Object.assign(this, {
      actType: 'guildBattle',
      ownerObj: {},
      isOpenDetail: true,
      guildName: '',
      curMapId: 0,
    })
    this.left.clear()
  }
}

onSessionEnd(() => GuildBattleData.Instance.reset())

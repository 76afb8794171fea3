/*
 * Runs a world boss map that lies on another server. The mission in `cId` and the region in `gId`
 * together name the scene, and both go into its id. After a successful entry the group ranking
 * from the reply is put where the player's other data is kept.
 */
import { singleton } from '../../../framework/runtime/singleton'
import { CrossSocketType } from '../../boot/session/crossTarget'
import { UserInfoService } from '../../core/player/userInfoService'
import type { FightSnapshot } from '../../shared/fight'
import { type CrossParams, crossServed } from './crossServed'
import { lasting } from './fightDelegate'
import { WorldBossMapDelegate } from './missionMapDelegate'

/** A chapter's map while another server carries it. */
export class CrossMissionDelegate extends crossServed(WorldBossMapDelegate) {
  override serverType(): number {
    return CrossSocketType.worldboss
  }

  /** Its `groupId` is the region that the map belongs to. */
  override params(withTarget = false): CrossParams {
    // Comes after the spread, so this region wins over a `gId` from the base.
    return { ...super.params(withTarget), gId: this.gId }
  }

  protected override targetParams(): object {
    return { name: this.sceneName() }
  }

  override async reconnect(retrying = false): Promise<FightSnapshot | null> {
    const reply = await super.reconnect(retrying)
    // Without a reply the ranking known so far stays.
    if (reply) singleton(UserInfoService).groupTop = reply.groupTop
    return reply
  }

  override sceneId(): string {
    // Mission 12 in region 3 gives `mission_12_3`.
    return `mission_${this.cId}_${this.gId}`
  }

  override sceneName(): string {
    return 'mission'
  }
}

export const crossMissionDelegate = lasting(new CrossMissionDelegate())

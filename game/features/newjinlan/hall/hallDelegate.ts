/*
 * Lets the guild hall run on the panel made for fights by answering that panel's questions without
 * a real fight. A single lasting delegate is shared by every opening, and its cId tells the hall
 * from what lies behind it. The snapshot holds the player alone and is made on the spot.
 */
import { tr } from '../../../../framework/data/locale'
import { getOwnFighterData } from '../../../core/player/players'
import { getUserField } from '../../../core/player/userField'
import { type FightRole, type FightSnapshot, FightType } from '../../../shared/fight'
import type { Left } from '../../../world/delegates/fightDelegate'
import { FightDelegate, lasting } from '../../../world/delegates/fightDelegate'
import { standingIn } from '../../../world/delegates/standingIn'
import { isSceneFightType, leaveSceneThen } from '../../../world/router/leaveScene'

/** The hall itself; what lies behind it are bosses. */
const HALL = 1

/** The hall of the player's guild. Nobody fights there, and the server knows nothing of who looks in. */
class GuildBossSceneDelegate extends FightDelegate {
  override fightType(): FightType {
    return FightType.guildBoss
  }

  /**
   * Follows the player's present guild, so guild 9 gives lwb_9. The hall compares taps on heads
   * with this id.
   */
  override sceneId(): string {
    return `lwb_${getUserField('guildId')}`
  }

  override showPlace(): boolean {
    return true
  }

  override name(): string {
    return tr('main@guildName1')
  }

  override playerFightScene(): boolean {
    return true
  }

  override isOut(): boolean {
    return this.cId === HALL
  }

  /**
   * Always the opposite of isOut: cId 1 is out, any other number is in.
   */
  override isIn(): boolean {
    return !this.isOut()
  }

  override isTopBoss(): boolean {
    return false
  }

  override targetId(): number | null {
    return this.target ?? null
  }

  override targetLose(): void {
    this.target = undefined
  }

  override bgm(): string {
    return 'bgm_guild_mp3'
  }

  override res(): string {
    return 'bg_jinlan_juyitang_1_jpg'
  }

  override async reconnect(): Promise<FightSnapshot> {
    return { ps: [getOwnFighterData() as FightRole], ms: [] }
  }

  /** The player still stands where he came from. */
  override async leave(): Promise<Left> {
    // Only someone standing in a scene of a fight has a scene to leave; otherwise the result is
    // undefined.
    const scene = standingIn()
    return scene && isSceneFightType(scene.fightType()) ? leaveSceneThen(() => {}) : undefined
  }
}

/**
 * The cId is set here already, so the delegate counts as the hall before the first opening.
 */
export const hallDelegate = lasting(Object.assign(new GuildBossSceneDelegate(), { cId: HALL }))

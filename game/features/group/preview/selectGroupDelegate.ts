/*
 * Stands in for a fight on the server while a player looks at sects. The panel writes groupId and
 * the inner flag into the one shared sgd, and the background follows from both, so they must be
 * set before res() is read.
 */
import { getGroupMissionId } from '../../../core/scenes/sects'
import { FightHeadType, type FightSnapshot, FightType } from '../../../shared/fight'
import { FightDelegate } from '../../../world/delegates/fightDelegate'

const DUMMY = 20_001

/** Where players see what a sect is like before they choose one. No server knows of this place. */
class SelectGroupDelegate extends FightDelegate {
  private isInner = false

  constructor() {
    super()
    this.groupId = 1
  }

  override async reconnect(): Promise<FightSnapshot> {
    // No players are listed, only a boss to strike at; the panel makes up the player's own fighter
    // itself.
    return { ps: [], ms: [{ id: -1, hp: 1, maxHp: 1, cId: DUMMY, type: FightHeadType.Boss }] }
  }

  override async leave(): Promise<boolean> {
    return true
  }

  setIsIn(isInner: boolean): void {
    this.isInner = isInner
  }

  override isIn(): boolean {
    return this.isInner
  }

  override isOut(): boolean {
    return !this.isInner
  }

  override res(): string {
    // The inner flag counts twice: it picks the mission and adds _1 to the name of the image.
    const mission = getGroupMissionId(this.groupId, this.isInner)
    return `bg_mission_${mission}${this.isInner ? '_1' : ''}_jpg`
  }

  override fightType(): FightType {
    return FightType.selectGroup
  }

  override sceneId(): string {
    return 'selectGroup'
  }

  override playerFightScene(): boolean {
    return true
  }

  override isTopBoss(): boolean {
    return false
  }

  override showTopHpBar(): boolean {
    return false
  }
}

export const sgd = new SelectGroupDelegate()

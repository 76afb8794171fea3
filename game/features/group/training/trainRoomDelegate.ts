/*
 * Turns the server's list of trainees and the room's config row into a fight snapshot for the
 * panel. The room number in cId steers the request, the config row, the scene id and the picture,
 * so it has to be set before reconnect is called. One shared instance holds it.
 */
import { getConfig } from '../../../../framework/data/tables'
import { isReply, socketRequest } from '../../../core/net/requests'
import { getOwnFighterData, isSelf } from '../../../core/player/players'
import { getUserField } from '../../../core/player/userField'
import { FightHeadType, type FightRole, type FightSnapshot, FightType } from '../../../shared/fight'
import type { TrainRoomRow } from '../../../shared/growth/rows/groupTrainroom'
import { FightDelegate } from '../../../world/delegates/fightDelegate'

/** A training room of the player's sect. The server only tells who is there. */
class TrainRoomDelegate extends FightDelegate {
  /** The player himself trains here. */
  isMyPraticeRoom = false

  override get cId(): number {
    // As long as no room was chosen, the one in which the player trains counts.
    return super.cId || getUserField('hangId')
  }
  /**
   * Getter and setter go together: a getter alone would hide the inherited setter, and assigning
   * cId would throw.
   */
  override set cId(room: number) {
    super.cId = room
  }

  get groupTrainroomC(): TrainRoomRow {
    return getConfig('group_trainroom_json', this.cId)!
  }

  /** Whoever of the sect watches over the room. */
  get npc(): TrainRoomRow['npc'][number] | undefined {
    return this.groupTrainroomC.npc.find(({ group }) => group === this.groupId)
  }

  override async reconnect(): Promise<FightSnapshot | null> {
    const reply = await socketRequest('h.ah', { hId: this.cId, gId: this.groupId })
    if (!isReply(reply)) return null
    const ps = reply.ps.map((role, at): FightRole => Object.assign(role, { id: at + 1, hp: 1, maxHp: 1 }))
    // Decided before the player's own figure is added below, so it rests on the server's list
    // alone.
    this.isMyPraticeRoom = ps.some(isSelf)
    if (!this.isMyPraticeRoom) ps.push(getOwnFighterData() as FightRole)
    // Trainees count up from 1 and monsters down from -1, so their ids cannot meet and 0 stays
    // free for nobody. A list "7,7" gives two monsters, -1 and -2, with the same cId.
    const ms = this.groupTrainroomC.monster.split(',').map(
      (cId, at): FightRole => ({
        id: -1 - at,
        hp: 1,
        maxHp: 1,
        cId: Number(cId),
        type: FightHeadType.Monster,
      }),
    )
    return { ps, ms }
  }

  override async leave(): Promise<boolean> {
    return true
  }

  override playerFightScene(): boolean {
    return true
  }

  override showPlace(): boolean {
    return true
  }

  override sceneId(): string {
    return `settle_${this.cId}`
  }

  override fightType(): FightType {
    return FightType.settle
  }

  override name(): string {
    return this.groupTrainroomC.name
  }

  override res(): string {
    return `bg_liangongfang_rect_${this.cId}_jpg`
  }

  override isTopBoss(): boolean {
    return false
  }

  override isGuildSplit(): boolean {
    return false
  }
}

export const trainRoomDelegate = new TrainRoomDelegate()

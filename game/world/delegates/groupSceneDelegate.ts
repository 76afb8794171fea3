/*
 * Keeps one sect and one level flag, and derives the mission number from the pair, so that
 * requests and row lookups inherited from the mission map follow along. Setting the sect or the
 * level recomputes `cId`; setting `cId` alone leaves sect and level as they were. Leaving also
 * announces the waiting time for the doors it closes. One shared instance serves all sects, so
 * whoever needs another home must set sect and level before asking anything of it.
 */
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { put } from '../../../framework/runtime/events'
import { isReply } from '../../core/net/requests'
import { sectBackground, sectSceneRes } from '../../core/scenes/sectScene'
import { getGroupMapId, getGroupMissionId } from '../../core/scenes/sects'
import { isOver } from '../../core/time/gameDay'
import { design, levelHeight, shownHeight } from '../../core/util/design'
import { registerGlobal } from '../../core/util/registerGlobal'
import { FightHeadType, type FightRole, FightType } from '../../shared/fight'
import { allSects } from '../../shared/world/sects'
import { getGroupWarInfo } from '../events/eventSchedule'
import type { Left } from './fightDelegate'
import { lasting } from './fightDelegate'
import { MissionMapDelegate } from './missionMapDelegate'

/** The homes of all six sects. It speaks for the level that was entered last, also while nobody sees it. */
export class GroupSceneDelegate extends MissionMapDelegate {
  private isInner = false
  private sect = 0

  override get groupId(): number {
    return this.sect
  }

  /**
   * Getter and setter are overridden as a pair, since an accessor that defines just one of them
   * would hide the inherited other half.
   */
  override set groupId(sect: number) {
    this.sect = sect
    this.cId = getGroupMissionId(sect, this.isInner)
  }

  setIsIn(isInner: boolean): void {
    this.isInner = isInner
    // Assigning the sect to itself runs the setter, which looks up the mission number for the new
    // level. Without it, requests would still name the old level.
    this.groupId = this.sect
  }

  override isIn(): boolean {
    return this.isInner
  }

  override isOut(): boolean {
    return !this.isInner
  }

  /** Whoever flees from one gate is let in at none. */
  override async leave(): Promise<Left> {
    // Taken before the request: sect or level may be set anew while the answer is on its way. From
    // the inner level one mission gets the wait, from the outer one the outer gates of all sects.
    const levels = this.isInner ? [this.cId] : allSects.map(({ id }) => getGroupMissionId(id, false))
    const reply = await super.leave()
    // A reply without `cd` announces 0. Where `isReply` says no, nothing is announced.
    if (isReply(reply)) for (const level of levels) put('map_cd_change', level, reply.cd ?? 0)
    return reply
  }

  override fightType(): FightType {
    return FightType.group
  }

  override mapId(): number {
    return getGroupMapId(this.sect) ?? 0
  }

  override name(): string {
    return tr(getConfig('group_json', this.sect)?.group ?? '')
  }

  override sceneName(): string {
    return 'main'
  }

  override bgm(): string {
    return `bgm_group_${this.sect}_mp3`
  }

  override isTopBoss(role: Partial<FightRole>): boolean {
    // Inside nobody counts as a top boss. Outside the type Boss suffices, even for one without a
    // place in the mission's row.
    return !this.isInner && (role.type === FightHeadType.Boss || super.isTopBoss(role))
  }

  override maxRebornTime(): number {
    return this.mission?.alive ?? 0
  }

  /** While sects are at war nobody is safe. */
  override canFightUser(): 0 | 1 | 2 {
    const war = getGroupWarInfo()
    // Between the war's start and its end the answer is 1; before, after or without a war the `pk`
    // of the mission's row decides.
    return war && isOver(war.st) && !isOver(war.et) ? 1 : super.canFightUser()
  }

  override isGuildSplit(): boolean {
    return !this.isInner
  }

  /** Where the levels lie so that the middle of one shows; the inner one is above the outer. */
  getMapY(isInner: boolean): number {
    // On a screen 100 higher than the design, the outer level lies at 50 and the inner one at
    // `levelHeight` + 50.
    return (shownHeight() - design.height) / 2 + (isInner ? levelHeight : 0)
  }

  getBgSource(mission: number, part: number): string | undefined {
    return sectBackground(mission, part)
  }

  loadRes(sect = this.sect): string[] {
    return sectSceneRes(sect)
  }
}

/**
 * At the end of a session `lasting` clears whom the player was after; sect and level stay as set.
 */
export const groupSceneDelegate = lasting(new GroupSceneDelegate())
registerGlobal('gd', groupSceneDelegate)

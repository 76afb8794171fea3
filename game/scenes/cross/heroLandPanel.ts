/*
 * A scene for several servers in which guilds are ranked. It opens with the ranking from the
 * snapshot, and later pushes refresh both the head counts and the list that the result reads.
 */
import { put } from '../../../framework/runtime/events'
import type { HurtRanks } from '../../battle/fighter'
import { HurtRankKind } from '../../battle/results/hurtRanks'
import type { FightSnapshot } from '../../shared/fight'
import { heroLandDelegate } from '../../world/delegates/crossSceneDelegates'
import { CrossPanel, entrance } from './crossPanel'

export class HeroLandPanel extends CrossPanel {
  static enter = entrance(() => HeroLandPanel, heroLandDelegate)

  override onReady(): void {
    put('enter_heroLand')
    super.onReady()
    this.leaveAfter('heroLand')
    this.createRankView()
    // Called without a push, this only fills in the counts; the ranking just shown stays.
    this.fightInfoChange()
  }

  createRankView(): void {
    this.showRanks(this._data.rankList, HurtRankKind.guild, true)
  }

  /**
   * Null until a ranking has been shown or heard. The copy keeps the added `type` out of the
   * stored list.
   */
  override getRankList(): HurtRanks | null {
    return this._rankList && { ...this._rankList, type: HurtRankKind.guild }
  }

  override fightInfoChange(push?: Pick<FightSnapshot, 'rankList'> | null): void {
    const { lbl_num1: monsters, lbl_num2: players } = this.cop_top ?? {}
    if (monsters) monsters.text = String(this.monsterList.length)
    if (players) players.text = String(this.players)
    this.hearRanks(push?.rankList)
  }
}

/**
 * Merged into the bus's own interface, so that `put` accepts the name above.
 */
declare module '../../../framework/runtime/events' {
  interface BusEvents {
    enter_heroLand: true
  }
}

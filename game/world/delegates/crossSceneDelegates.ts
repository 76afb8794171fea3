/*
 * Holds the scenes of three events that are fought on other servers. The base class builds its
 * answers from `row`, and each subclass says which table, server type and scene name belong to it.
 * As `row` is looked up by `cId` on each access, setting another `cId` is enough to turn a
 * delegate to another boss. One lasting instance of each is shared, so its target and ids are
 * shared as well.
 */
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { CrossSocketType } from '../../boot/session/crossTarget'
import { getItemRow } from '../../core/items/itemTables'
import type { Payment } from '../../core/net/payments'
import { registerGlobal } from '../../core/util/registerGlobal'
import { FightType } from '../../shared/fight'
import { PropId } from '../../shared/propIds'
import type { PlotGroup } from '../../shared/world/rows'
import { type CrossParams, crossServed } from './crossServed'
import { FightDelegate, lasting } from './fightDelegate'
import { plotsOf } from './plotsOf'

/** An event for several servers whose bosses have a scene each. It always lies on another server. */
export abstract class CrossSceneDelegate extends crossServed(FightDelegate) {
  constructor() {
    super()
    // Holds until somebody sets another group.
    this.groupId = 1
  }

  /** Its row: a name, and who says what there. */
  abstract get row(): { name?: string; area?: string; plot?: PlotGroup[]; lv?: number } | null

  /** The same for whoever asks any scene whom it lets in. */
  get c() {
    // `whoMayCome` reads `c` for scenes that are no world boss maps, and takes its `lv` as the
    // least level.
    return this.row
  }

  protected override targetParams(): object {
    return { name: this.sceneName() }
  }

  override playerFightScene(): boolean {
    return true
  }

  override targetId(): number | null {
    // Callers get null for no target, while the field itself is emptied with undefined.
    return this.target ?? null
  }

  override targetLose(): void {
    this.target = undefined
  }

  override inspireType(): number {
    return 2
  }

  override showPlace(): boolean {
    return true
  }

  override plots(kind: string | null = 'random', id: unknown = null): PlotGroup[] {
    // Without a row there are no lines to choose from, and `plotsOf` is handed undefined.
    return plotsOf(this.row?.plot, kind, id)
  }

  override reborn(): Promise<Payment> {
    // Pays for coming back to life; the request names both scene and boss, since one event has
    // several.
    return this.pay('ctr.e', { name: this.sceneName(), cId: this.cId })
  }
}

class PracticeSceneDelegate extends CrossSceneDelegate {
  /** Their server has no other scenes. */
  override params(withTarget = false): CrossParams {
    // Takes the name out and passes on the rest, so entering sends type, boss and group alone.
    const { name: _, ...place } = super.params(withTarget)
    return place
  }

  override serverType(): number {
    return CrossSocketType.bloodBattle
  }

  override get row() {
    // Follows `cId`, so it must be set before level, lines or name are asked for.
    return getConfig('cross_experience_json', this.cId)
  }

  override fightType(): FightType {
    return FightType.bloodBattle
  }

  override sceneName(): string {
    return 'practice'
  }

  override name(): string {
    return tr('main@group253')
  }

  override cost(): number {
    return 1
  }

  override costId(): number {
    return PropId.bBticket
  }
}

class YumenPassSceneDelegate extends CrossSceneDelegate {
  override cost(): number {
    return 1
  }

  override serverType(): number {
    return CrossSocketType.crossToken
  }

  override get row() {
    return getConfig('yumen_pass_cross_json', this.cId)
  }

  override fightType(): FightType {
    return FightType.crossToken
  }

  override sceneName(): string {
    return 'yumenPass'
  }

  override name(): string {
    // Unlike the names of the other two events, this one changes with the boss, as it comes from
    // the row.
    return tr(this.row?.area ?? '')
  }

  override costId(): number {
    return PropId.cBticket
  }

  override res(): string {
    return 'bg_yumenpass_battle_jpg'
  }
}

class HeroLandSceneDelegate extends CrossSceneDelegate {
  override serverType(): number {
    return CrossSocketType.heroLand
  }

  override get row() {
    return getConfig('hero_land_cross_json', this.cId)
  }

  override fightType(): FightType {
    return FightType.heroLand
  }

  override sceneName(): string {
    return 'heroLand'
  }

  override name(): string {
    return tr('main@heroLand')
  }

  protected override leaveParams(): object {
    // Leaving names the boss alone; the other two scenes send their name with it.
    return { cId: this.cId }
  }

  override costId(): string {
    // Gives the token's name as a text, where the other two give an item number, so whoever reads
    // `costId` has to reckon with both.
    return tr(getItemRow(PropId.hlToken)?.name ?? '')
  }
}

/**
 * Each is made once when the module loads; what one caller sets on it, the next one finds.
 */
export const bloodBattleDelegate = lasting(new PracticeSceneDelegate())
export const yumenPassDelegate = lasting(new YumenPassSceneDelegate())
export const heroLandDelegate = lasting(new HeroLandSceneDelegate())

registerGlobal('bloodBattleDelegate', bloodBattleDelegate)
registerGlobal('heroLandDelegate', heroLandDelegate)

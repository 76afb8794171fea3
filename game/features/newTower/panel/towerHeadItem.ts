/*
 * Shows the keeper of one floor and lets the player challenge him. Comparing the row's id with
 * TowerModel.floor tells beaten, next and locked floors apart, for the looks as well as for a tap.
 * The tower panel fills the item through setFloor, calls enterOnce when it scrolls into sight and
 * refreshState after a fight. The items share the count `entered`, by which their entrances are
 * spaced.
 */
import { removeTweens, tween } from '../../../../engine/time/tween'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import type { UIElement } from '../../../../engine/ui/uiElement'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { put } from '../../../../framework/runtime/events'
import { Component } from '../../../../framework/ui/component'
import { tooltip } from '../../../../framework/ui/tooltip'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getMonsterPower } from '../../../core/scenes/monsterPower'
import { STAGES, stageOf } from '../../../shared/tower'
import type { TowerFloor } from '../../../shared/world/tower'
import type { HeadItemComp } from '../../../ui/people/headItem'
import { type Bubble, Talk } from '../../../ui/people/talkBubble'
import { setGrey } from '../../../ui/widgets/greyed'
import { startClimb } from '../climb/climb'
import { stageName, TowerModel } from '../towerModel'

/**
 * Both the name by which the first floor's button can be asked for and the one its tap reports;
 * the two must agree.
 */
const guide = 'guide_btn_tower_fight'
/** From the middle, on either side. */
const PLACE = 226
/**
 * Milliseconds: the wait for each floor of distance, and the slide itself.
 */
const [STEP_MS, SLIDE_MS] = [100, 250]
const WIDEST_WORDS = 300

/** The highest floor whose keeper has stepped forward: the others follow one after the other. */
let entered = 0
/**
 * 0 means that nobody has entered yet; the next entrance then starts counting from the floor to
 * fight.
 */
export const resetEntrance = (): void => void (entered = 0)

/** Whoever keeps a floor. */
export class TowerHeadItem extends Component {
  declare gp_head: Group
  declare head: HeadItemComp
  declare lbl_zhanli: Label
  declare lbl_floor: Label
  declare gp_dead: UIElement
  declare tip1: Image
  declare cop_talk: Bubble

  private row: TowerFloor | null = null
  /**
   * Set when the step begins, not when it ends, so that scrolling during the slide cannot start a
   * second one.
   */
  private isForward = false
  /**
   * The bubble is handed over as a function, since the skin's parts are not there yet when this
   * field is set up.
   */
  private readonly talk = new Talk(
    this,
    () => this.cop_talk,
    () => WIDEST_WORDS,
  )

  /** `onLeft`: the player has left the scene where he stood, to fight here. */
  constructor(private readonly onLeft: () => void) {
    super()
    this.skinName = 'ItemTowerHeadSkin'
  }

  override onReady(): void {
    this.tap(this.gp_head, this.choose, this)
    this.on('get_comp_by_name', (name: unknown) =>
      name === guide && this.row?.id === 1 ? this.gp_head : name,
    )
    this.fill()
  }

  override onExit(): void {
    removeTweens(this)
    this.talk.dispose()
  }

  setFloor(row: TowerFloor): void {
    this.row = row
    this.isForward = false
    // An entrance begun for the former floor would otherwise move this item and make it speak for
    // the new one.
    removeTweens(this)
    this.talk.say(null)
    // Before the skin is there nothing can be filled; onReady then does it with the row kept here.
    if (this.isSetSkin && this.isEnter) this.fill()
  }

  private get place(): number {
    return this.row!.id % 2 ? -PLACE : PLACE
  }

  private fill(): void {
    const { row } = this
    if (!row) return
    const boss = getConfig('monster_json', row.bossId)!
    this.head.setHeadData({ ...boss, name: boss.name })
    this.lbl_zhanli.text = String(getMonsterPower(row.bossId))
    this.lbl_floor.text = stageName(row.id)
    // Beaten keepers stand in their place at once, without a slide. The others stay where the
    // panel has put them until enterOnce.
    if (row.id < TowerModel.floor) {
      this.isForward = true
      this.horizontalCenter = this.place
    }
    this.refreshState()
  }

  /** Steps forward, once. */
  enterOnce(): void {
    const { row } = this
    if (!row || this.isForward) return
    this.isForward = true
    if (entered <= 0) entered = TowerModel.floor
    // With 14 as the highest so far, floor 16 waits 100 * (16 - 14) = 200 ms, and floor 12, being
    // lower, does not wait.
    const wait = STEP_MS * Math.max(0, row.id - entered)
    entered = Math.max(entered, row.id)
    tween(this)
      .wait(wait)
      .to({ horizontalCenter: this.place }, SLIDE_MS)
      .call(() => this.speak())
  }

  private get isMaster(): boolean {
    return stageOf(this.row!.id) === STAGES
  }

  private speak(): void {
    // Only the tenth keeper of a storey talks, and only while unbeaten. He repeats himself when he
    // is the next to fight and speaks once when floors below him are still to be won.
    if (this.isMaster && this.row!.id >= TowerModel.floor)
      this.talk.say(tr('main@towerTalk'), { loop: this.row!.id === TowerModel.floor })
  }

  refreshState(): void {
    const { row } = this
    if (!row || !this.isSetSkin) return
    const { floor } = TowerModel
    const isBeaten = row.id < floor
    this.gp_dead.visible = isBeaten
    setGrey(this.gp_head, !isBeaten)
    // The tenth keeper gets no such tip when his turn comes, as he speaks instead.
    this.tip1.visible = row.id === floor && !this.isMaster
    if (isBeaten) this.talk.say(null)
    else if (this.isForward && row.id === floor) this.speak()
  }

  private choose(): void {
    const { id } = this.row!
    const { floor } = TowerModel
    // Reported whatever the state of the floor, so it comes before the cases below.
    if (id === 1) put('btn_click', { name: guide })
    // With 19 as the next floor, 18 says that it is beaten, 20 names 19 as the one to win first,
    // and 19 itself opens the box.
    if (id < floor) tooltip(tr('main@towerDefeat'))
    else if (id > floor) tooltip(tr('main@towerLock', { v: stageName(id - 1) }))
    else startClimb(this.row!, this.onLeft)
  }
}

/*
 * Tells what the player has found, one step of the configured talk after another, and ends with a
 * choice or with the callback. `next` takes a step, clears the stage and lets `show` switch on
 * what the step's role needs. Spoken steps go on with a tap, a movie step when its movie has
 * played, and a choice only through its two buttons. Accepting leads to the boss's panel or opens
 * the box for a key; leaving just closes. One movie at most is held at a time, and `setMovie`
 * disposes the one before.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import type { UIElement } from '../../../../engine/ui/uiElement'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { Movie } from '../../../../framework/movie/movie'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getItemIcon } from '../../../core/items/itemIcons'
import { PropModel } from '../../../core/items/propModel'
import { singly } from '../../../core/net/requests'
import { getUserField } from '../../../core/player/userField'
import { getMonsterPower } from '../../../core/scenes/monsterPower'
import { setStatusColor } from '../../../core/view/format'
import { setTouchable } from '../../../core/view/layout'
import { PropId } from '../../../shared/propIds'
import { type TombEvent, TombFind, TombRole, type TombRow, type TombStep } from '../../../shared/tomb'
import type { CommonRoleComp } from '../../../ui/people/commonRoleComp'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { playMovie } from '../../../ui/widgets/playMovie'
import type { ProgressBar } from '../../../ui/widgets/progressBar'
import { tellSuccess } from '../../../ui/widgets/tellSuccess'
import { openTombBox, TombData } from '../data/tombData'
import { TombBossInfoPanel } from '../fight/tombBossInfoPanel'
import { monsterOf } from '../log/tombAwards'

/** The movie of a step stands still until it is tapped. */
enum Ani {
  /**
   * A movie step goes from `waiting` to `playing` with the tap; the next step sets it back to
   * `none`.
   */
  none,
  waiting,
  playing,
}

/** What the player has come upon, told step by step; in the end he deals with it, or leaves it to others. */
export class TombTalkBox extends UIComponent {
  declare commonBg: UIElement
  declare talkNode: Group
  declare lbl_talk: Label
  declare grp_role: Group
  declare role_left: CommonRoleComp
  declare role_right: CommonRoleComp
  declare grp_npcName: Group
  declare lbl_npcName: Label
  declare role_fight: CommonRoleComp
  declare pro_hp: ProgressBar & { lbl_name: Label }
  declare g_zhanli: Group
  declare lbl_zhanli: Label
  declare g_box: Group
  declare img_box: Image
  declare bg_box: Image
  declare lbl_name: Label
  declare mv_ani: Group
  declare btn_yes: Button & { img_tip: Image; img_icon: Image; lbl_num: Label; g_cost: UIElement }
  declare btn_no: Button

  private readonly row: TombRow
  private readonly steps: readonly TombStep[]
  /**
   * Place of the step to come, so it is one ahead of `step`.
   */
  private index = 0
  private step: TombStep | undefined
  /** Who stands on the left. */
  private speaker: TombStep['cId']
  private ani = Ani.none
  private movie: Disposable | null = null
  private done: ((how: 'finish') => void) | undefined

  constructor(private readonly event: TombEvent) {
    super()
    this.row = TombData.i.rowOf(event)!
    // Without any talk the list is empty, and the first `next()` goes straight to the callback.
    this.steps = this.row.talk[0]?.word1 ?? []
    this.skinName = 'FullTombTalkSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  /** Called once, when there is nothing more to tell. */
  setCallback(done: (how: 'finish') => void): this {
    this.done = done
    return this
  }

  override onReady(): void {
    // The same tap handler sits on the background, the text and the figures, so it hardly matters
    // where the player taps.
    for (const part of [this.commonBg, this.talkNode, this.grp_role]) this.tap(part, () => this.goOn())
    this.tap(this.mv_ani, () => this.play())
    this.tap(
      this.btn_yes,
      singly(() => this.accept()),
    )
    this.tap(this.btn_no, () => this.leave())
    this.next()
  }

  override onExit(): void {
    // Otherwise the movie would outlive the box.
    this.setMovie(null)
    super.onExit()
  }

  private goOn(): void {
    const role = this.step?.role
    // A choice waits for its buttons and a movie for its own tap, so a tap beside them must not
    // skip either.
    if (role !== TombRole.choice && role !== TombRole.movie) this.next()
  }

  private next(): void {
    // Also called when a movie ends, by which time the box may have been closed.
    if (!this.isEnter) return
    // With two steps the first two calls tell them and the third finds none, which ends the talk.
    const step = this.steps[this.index++]
    if (!step) {
      const { done } = this
      // Cleared before the call, so the callback runs once even if `next()` comes again, be it
      // from within the callback.
      this.done = undefined
      done?.('finish')
      return
    }
    this.step = step
    // `show` mostly switches parts on, so whatever the last step used has to be hidden first.
    this.clear()
    this.lbl_talk.text = tr(step.desc ?? '')
    this.show(step)
  }

  /**
   * Hides all that a step can show, and brings back the text, which a choice hides. `speaker` is
   * kept on purpose, as `showSpeaker` compares with it.
   */
  private clear(): void {
    const { grp_npcName, role_left, role_right, role_fight, g_box, img_box, btn_yes, btn_no } = this
    for (const part of [grp_npcName, role_left, role_right, role_fight, g_box, img_box, btn_yes, btn_no])
      part.visible = false
    for (const part of [this.mv_ani, this.pro_hp, this.g_zhanli]) part.visible = false
    this.talkNode.visible = true
    this.ani = Ani.none
  }

  /**
   * Each role shows its own parts; with any other role only the text from `next` is seen.
   */
  private show({ role, cId, ani = '' }: TombStep): void {
    if (role === TombRole.player) {
      const { skin, sex, group, pos: position, fashion } = getUserField()
      this.role_right.visible = true
      this.role_right.setRoleData({ skin, sex, group, position, fashion })
    } else if (role === TombRole.npc || role === TombRole.monster) {
      this.showSpeaker(role === TombRole.npc ? 'npc_json' : 'monster_json', cId!)
    } else if (role === TombRole.choice) this.showChoice(cId!)
    else if (role === TombRole.movie) {
      this.ani = Ani.waiting
      this.mv_ani.visible = true
      // Stands on its first frame as a picture to tap. `playOnce` later puts the running movie in
      // its place, at the same 180, 180.
      const still = Movie.create(`${ani}_ske_json`, false)
      still.gotoAndStop('1', 1)
      still.x = still.y = 180
      this.setMovie(still)
      this.mv_ani.addChild(still)
    }
  }

  private showSpeaker(table: 'npc_json' | 'monster_json', cId: number | string): void {
    // An unknown id still gives a figure with icon 0 and an empty name instead of an error.
    const { icon, name } = getConfig(table, cId) ?? { icon: 0, name: '' }
    this.role_left.visible = this.grp_npcName.visible = true
    this.lbl_npcName.text = tr(name)
    // The figure is set up again only when somebody else speaks, not for each line of the same
    // one.
    if (this.speaker !== cId) this.role_left.setRoleData({ icon })
    this.speaker = cId
  }

  private play(): void {
    // Further taps while the movie runs would start it again and call `next()` twice.
    if (this.ani !== Ani.waiting) return
    this.ani = Ani.playing
    void this.playOnce(this.step!.ani!).then(() => this.next())
  }

  /**
   * Settles through `completeFunc` when the movie has run once. Both a movie step and the opening
   * of a box wait for it.
   */
  private playOnce(ani: string): Promise<void> {
    return new Promise((done) => {
      const options = {
        movie: `${ani}_ske_json`,
        parent: this.mv_ani,
        x: 180,
        y: 180,
        playTimes: 1,
        pool: false,
        atLast: true,
      }
      // The new movie is made first, and then `setMovie` disposes the one before, such as the
      // still picture.
      this.setMovie(playMovie({ ...options, completeFunc: done, context: this }))
    })
  }

  /** One takes the other's place. */
  private setMovie(movie: Disposable | null): void {
    this.movie?.dispose()
    this.movie = movie
  }

  /**
   * Shows the boss or the box, and on the button what the choice costs: the row's `costSpirit` in
   * `PropId.tili` for a fight, one item of kind `chestCost` for a box. Two keys in the bag read as
   * 2/1. The step stays current afterwards, since `accept` still reads its `ani`.
   */
  private showChoice(cId: number | string): void {
    const { event, row, btn_yes, btn_no } = this
    const isBoss = event.type === TombFind.boss
    btn_yes.visible = btn_no.visible = true
    this.talkNode.visible = false
    if (isBoss) this.showBoss(cId)
    else this.showBox(cId)
    const [item, cost] = isBoss ? [PropId.tili, row.costSpirit ?? 0] : [row.chestCost ?? 0, 1]
    btn_yes.img_tip.source = `tip_tomb_${isBoss ? 'fight' : 'open'}_png`
    btn_yes.img_icon.source = getItemIcon(item)
    btn_yes.g_cost.visible = !isBoss
    const showOwned = () => {
      btn_yes.lbl_num.text = `${PropModel.getShowNum(item)}/${cost}`
      setStatusColor(btn_yes.lbl_num, PropModel.hasEnough(item, cost))
    }
    // Whoever lacks a key may fetch one from here.
    this.disposeArr.push(PropModel.watchNum(item, showOwned, this))
    // Fills in the first count; the watch above is there for later changes.
    showOwned()
  }

  /**
   * The event tells how much life the boss has left, the monster's table how much he has in full.
   * Without a table entry the bar's maximum and the level fall back to 1.
   */
  private showBoss(cId: number | string): void {
    const { pro_hp: bar, row } = this
    const monster = monsterOf(row)
    bar.visible = this.g_zhanli.visible = this.role_fight.visible = true
    bar.maximum = monster?.hp ?? 1
    bar.value = this.event.hp ?? 0
    bar.lbl_name.text = tr(row.name) + tr('main@lv1', { lv: monster?.lv ?? 1 })
    this.role_fight.setRoleData({ icon: getConfig('npc_json', cId)?.icon ?? 0 })
    this.lbl_zhanli.text = String(getMonsterPower(row.bossId!))
  }

  private showBox(cId: number | string): void {
    this.g_box.visible = this.img_box.visible = true
    // The box picture comes from the step's `cId`, while title and name come from the row.
    this.img_box.source = `${cId}_png`
    this.bg_box.source = `box_tomb_box_title_${this.row.chestCost}_png`
    this.lbl_name.text = tr(this.row.name)
  }

  private async accept(): Promise<void> {
    const { event, row } = this
    if (event.type === TombFind.boss) {
      // Not waited for: this box closes at once, and the panel goes on by itself.
      void TombBossInfoPanel.show(event)
      UI.remove(this)
      return
    }
    // With too few keys the check itself tells the player and shows him ways to get one. The box
    // stays open, so he can tap again once he has a key.
    if (!PropModel.hasEnough(row.chestCost!, 1, true)) return
    setTouchable(this.btn_yes, false)
    const { ani } = this.step ?? {}
    if (ani) {
      this.img_box.visible = false
      this.mv_ani.visible = true
      // The request goes out after the movie, so the awards do not show before the box has been
      // seen to open.
      await this.playOnce(ani)
    }
    const awards = await openTombBox(event)
    // Gone before the awards open, so they do not lie over the talk.
    UI.remove(this)
    CommonRewardPanel.show(awards)
  }

  /**
   * Sends nothing to the server and leaves the find as it is. The message names the monster where
   * there is one, and otherwise the row; the level is told for a boss only.
   */
  private leave(): void {
    const { row } = this
    const name = tr(monsterOf(row)?.name ?? row.name)
    if (this.event.type === TombFind.boss) tellSuccess('tomb@evtTip1', { name, lv: monsterOf(row)?.lv })
    else tellSuccess('tomb@evtTip2', { name })
    UI.remove(this)
  }
}

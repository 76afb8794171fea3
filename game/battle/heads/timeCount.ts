/*
 * Shows time in place of health on a fighter's head: a bar that fills while something is picked up
 * or held, a label counting down, or the health of a seat with a holder. refreshHp picks the
 * display by the record's type and works out what is left from timeSpot and the fight clock. The
 * running count sits under 'count' in life.held and a ruined seat's return under 'return', so each
 * can be ended by name before another begins. redraw calls refreshHp first and then sets names,
 * portraits and bars around it. Durations are milliseconds, while timeSpot and nextTime are
 * seconds.
 */
import { removeTweens, tween } from '../../../engine/time/tween'
import { tr } from '../../../framework/data/locale'
import type { Disposable } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { time } from '../../../framework/runtime/time'
import { fightClock } from '../../core/fight/fightClock'
import { FightEvents } from '../../core/fight/fightEvents'
import { getUserField } from '../../core/player/userField'
import { screens } from '../../core/session/screens'
import { Countdown } from '../../core/time/countdown'
import { setDisposableTimeout } from '../../core/util/disposables'
import { getRoleImage } from '../../core/view/heads'
import { setImageSource } from '../../core/view/layout'
import { FightHeadType as Kind } from '../../shared/fight'
import { setGrey } from '../../ui/widgets/greyed'
import type { Fighter } from '../fighter'
import { BAR_WIDTH, showShare } from './bar'
import { countToReturn } from './death'
import * as looks from './looks'
import { emptyPickBar } from './marks'
import { untilReset } from './rules/untilReset'
import { FightHeadSplitBase } from './split'

/** The portrait of a seat that has worn out. */
const RUINS = 403

/** Somebody or something that shows time in place of health: picked up, held, or waited for. */
export class TimeCountFightHead extends FightHeadSplitBase {
  /** Runs when the time is over. */
  pickEndFunc: (() => void) | null = null

  /**
   * maxTimeMs is the whole span: showHolding measures its progress against it, and setHp falls
   * back on it as the maximum.
   */
  constructor(
    readonly maxTimeMs: number,
    skin?: string,
  ) {
    super('', skin)
    // It is made for one fighter and one time.
    this.isPoolable = false
  }

  /**
   * Both bars run to 100, so the tweens below can work in percent. slideDuration 0 keeps the pick
   * bar's own sliding out of the way of the tween that moves its value.
   */
  override onReady(): void {
    super.onReady()
    this.pro_hp.maximum = 100
    this.g_level.visible = false
    const { progress_1: bar } = this
    if (bar) Object.assign(bar, { slideDuration: 0, maximum: 100 })
  }

  /**
   * The callback is dropped without being run: leaving is not the same as the time being over.
   */
  override onExit(): void {
    super.onExit()
    this.pickEndFunc = null
  }

  /** Milliseconds. */
  getLeftTime(): number {
    // With timeSpot 1005 and the clock at 1,000,000 this gives 5000. A moment already past, or no
    // record at all, gives 0, which the callers take as finished.
    return Math.max(0, (this.getUserInfo?.timeSpot ?? 0) * 1000 - fightClock())
  }

  setHp(value: number, maximum = this.maxTimeMs): void {
    // The default covers a maximum left out, and the || covers one of 0, so the share is not
    // divided by zero. setHp(maxTimeMs) without a maximum therefore means a full bar.
    showShare(this, value / (maximum || this.maxTimeMs))
  }

  /** Begins anew from how much is left: whoever asks again changes nothing of the end. */
  override refreshHp(): void {
    const { getUserInfo: record, life } = this
    if (!record) return
    // The old count goes first, because some branches below start none, such as a seat with a
    // holder, and its timer would still fire there.
    life.held.end('count')
    const left = this.getLeftTime()
    if (record.type === Kind.PickMonster) this.showPicking(left, true)
    else if (record.type === Kind.Monster_Npc) this.showHolding(left)
    else if (record.type === Kind.PickCrossThread) this.showSeat(record, left)
    else this.showWaiting(record, left)
  }

  /** The bar fills while it is picked up. */
  private showPicking(left: number, named: boolean): void {
    const { progress_1: bar, life } = this
    if (!bar) return
    life.isPicking = true
    // With no time left the bar is emptied and pickEndFunc is not called, so a refresh after the
    // end does not report the end a second time.
    if (!left) {
      emptyPickBar(this)
      return
    }
    bar.lbl_info.visible = named
    bar.labelDisplay.visible = true
    // The tween starts from wherever the value stands and takes all of the time left, so a refresh
    // halfway goes on without a jump.
    tween(bar).to({ value: 100 }, left)
    this.count(left, [bar], () => {
      emptyPickBar(this)
      this.pickEndFunc?.()
    })
  }

  /** Holds out until the bar is full. */
  private showHolding(left: number): void {
    const { pro_hp: bar, maxTimeMs } = this
    const thumbs = [bar.thumb_pre, bar.thumb_back]
    if (!left) {
      this.setHp(0)
      return
    }
    // With maxTimeMs 10000 and 4000 left, done is 0.6: the bar starts at 60 and the thumbs at 0.6
    // of BAR_WIDTH. More time left than the maximum is held at 0.
    const done = Math.max(0, 1 - left / maxTimeMs)
    for (const thumb of thumbs) {
      // A tween still running on the thumb would fight the new one over its width.
      removeTweens(thumb)
      thumb.width = BAR_WIDTH * done
      tween(thumb).to({ width: BAR_WIDTH }, left)
    }
    bar.value = 100 * done
    tween(bar).to({ value: 100 }, left)
    this.count(left, [bar, ...thumbs], () => this.setHp(0))
  }

  /**
   * A seat with a holder shows plain health and starts no count. Without one it counts like a
   * pick-up with the name hidden, and the health bar is full at hp 0, or shows hp if there is no
   * owner. With hp left and an owner, the health bar keeps what it had.
   */
  private showSeat({ holder, hp = 0, maxHp, owner }: Fighter, left: number): void {
    if (holder) {
      this.setHp(hp, maxHp)
      return
    }
    this.showPicking(left, false)
    if (hp === 0) this.setHp(this.maxTimeMs)
    else if (!owner) this.setHp(hp, maxHp)
  }

  /**
   * The health bar stays full here, since the label does the counting. pickEndFunc is looked up
   * when the time ends, so it may be set after the count has begun.
   */
  private showWaiting({ timeSpot }: Fighter, left: number): void {
    this.setHp(this.maxTimeMs)
    this.countDown(timeSpot, left, () => this.pickEndFunc?.())
  }

  /** On a label alone. */
  protected countDown(endTime: number | undefined, left: number, done?: () => void): void {
    const { grp_countTime: group, lbl_countTime: component, life } = this
    if (!group) return
    group.visible = left > 0
    if (!left) return
    // refreshHp comes before done: it clears the finished count and redraws for the time now left,
    // so the callback meets a head already up to date.
    const complete = () => {
      this.refreshHp()
      done?.()
    }
    life.held.set(
      'count',
      new Countdown({ component, endTime, trKey: (rest) => time.leftCountdown(rest), complete }),
    )
  }

  /**
   * Runs done after left milliseconds. The timer and the tweens of everything in moving are kept
   * as one disposable, so ending 'count' early stops both and done does not run.
   */
  private count(left: number, moving: object[], done: () => void): void {
    const { held } = this.life
    // The slot is emptied before done runs. The other way round, a count begun inside done, for
    // example by a refresh from pickEndFunc, would be ended at once.
    const end = () => {
      held.end('count')
      done()
    }
    const timer = setDisposableTimeout(end, left)
    const count: Disposable = {
      dispose() {
        timer.dispose()
        moving.forEach(removeTweens)
      },
    }
    held.set('count', count)
  }

  override redraw(): void {
    const { getUserInfo: record } = this
    if (!record) return
    this.refreshHp()
    this.refreshChoose()
    const isSeat = record.type === Kind.PickCrossThread
    if (isSeat) this.showHolder(record)
    else looks.showName(this)
    this.pro_hp.juexue.visible = false
    if (this.img_search_box) this.img_search_box.visible = false
    looks.showPortrait(this, record)
    looks.showPick(this, record)
    if (isSeat) {
      // A missing picking counts as true, so just an explicit false shows the health bar on a seat
      // without a holder.
      const isPicked = !record.holder && (record.picking ?? true)
      if (this.progress_1) this.progress_1.visible = isPicked
      this.pro_hp.visible = !isPicked
      // This has to follow showHolder and showPortrait: a ruined seat replaces the portrait and
      // hides the seat tip that those two have just set.
      this.checkDeadEffect()
    }
    looks.showCart(this, record)
    looks.showBar(this)
  }

  /** Whose seat it is, and how long it will stand. */
  private showHolder({ holder, hp = 0, maxHp = 0 }: Fighter): void {
    const isMine = !!holder && holder === getUserField('uId')
    looks.showHoldSeat(this, isMine)
    this.grp_seattip.visible = !isMine
    this.showSeatFloatHandle(!this.life.isPaused)
    const text = `${tr('main@naijiudu')}:${hp}/${maxHp}`
    if (this.life.isNews('name', text)) this.pro_hp.lbl_name.text = text
  }

  override onSelect(): void {
    const { getUserInfo: record } = this
    if (!record || !this.life.isSelectable) return
    // Without hp there is no health to judge by, so the choice is announced directly. At hp 0 or
    // below a seat tells when it stands again, and other kinds do nothing.
    if (record.hp === undefined) put(FightEvents.select_fighter, this.id, this.sceneId, record, this)
    else if (record.hp > 0) super.onSelect()
    else if (record.type === Kind.PickCrossThread)
      screens.tooltip(tr('main@crossRevice', { time: untilReset(record.nextTime) }))
  }

  /** Only seats wear out, and stand again later. */
  override checkDeadEffect(): void {
    const { getUserInfo: record, life } = this
    if (record?.type !== Kind.PickCrossThread) return
    const { hp = 0, nextTime = 0 } = record
    // Ruins need both hp at 0 or below and a nextTime still ahead. Otherwise the seat is rebuilt,
    // but just while 'return' is held, so ordinary redraws of a standing seat do not go through
    // rebuild.
    if (hp <= 0 && nextTime * 1000 > fightClock()) this.showRuins(record, nextTime)
    else if (life.held.has('return')) this.rebuild()
  }

  private showRuins(record: Fighter, nextTime: number): void {
    const { grp_dead2: group, lbl_time2: label, pro_hp: bar } = this
    record.openDoor = undefined
    this.thisEnough(false)
    this.setPortrait(RUINS)
    this.grp_seattip.visible = false
    if (!group) return
    setGrey(bar, false)
    group.visible = true
    countToReturn(this, nextTime, label, () => this.rebuild())
  }

  /**
   * Undoes showRuins step by step. Ending 'return' first also keeps a later checkDeadEffect from
   * rebuilding again.
   */
  private rebuild(): void {
    this.life.held.end('return')
    this.setPortrait(this.getUserInfo?.icon)
    setGrey(this.pro_hp, true)
    if (this.grp_dead2) this.grp_dead2.visible = false
    this.thisEnough(true)
  }

  private setPortrait(icon: number | string | undefined): void {
    // With no icon, or no picture for it, the portrait already shown stays.
    const picture = icon && getRoleImage(icon, 'head')
    if (picture) setImageSource(this.cmp_playerhead.img_head, picture, true)
  }
}

/** Only counts down. */
export class JSFightHead extends TimeCountFightHead {
  /**
   * Counts on the label whatever the record's type, and passes no callback, so pickEndFunc is not
   * run from here. Without a record the time left is 0 and the group is hidden.
   */
  override refreshHp(): void {
    this.life.held.end('count')
    this.countDown(this.getUserInfo?.timeSpot, this.getLeftTime())
  }
}

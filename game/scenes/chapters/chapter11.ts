/*
 * Runs a level where cabinets stand among the bosses and open or vanish as the fight goes on. A
 * layout empties the set of standing ids in playerShowList, addBoss puts back each cabinet it is
 * given, and look takes away those that were not put back, so look has to follow a full layout.
 * What happens to a removed cabinet depends on the connect value of its role. Tips share one
 * timer, which playInfoTip sets and onClearTip drops.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import { tr } from '../../../framework/data/locale'
import type { Disposable } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { setTimeout } from '../../../framework/runtime/timers'
import type { Fighter } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { FightEvents } from '../../core/fight/fightEvents'
import { callLaterTwice, disposeNull } from '../../core/view/delays'
import {
  type FightChangePush,
  type FighterId,
  FightHeadBuffId,
  FightHeadBuffType,
  FightHeadType,
  FightRoleAction,
  type FightRolePush,
} from '../../shared/fight'
import { playMovie } from '../../ui/widgets/playMovie'
import { ChapterPanel } from './chapterPanel'
import { DoorHeadOverlay, thief } from './doorHead'

const { Alien_Monster: Cabinet } = FightHeadType
const angryThief = 156
/** A cabinet stands as large as a boss. */
const scale = 0.8 / 0.65

/** The thief hides in one of the cabinets of his vault. */
export class ChapterPanel11 extends ChapterPanel {
  private cabinets = new Map<FighterId, DoorHeadOverlay>()
  /** Those that the running layout has found again. */
  private readonly standing = new Set<FighterId>()
  private bossCId = 0
  private hint: Disposable | null = null
  private leaving: Disposable | null = null
  private gone: Disposable | null = null

  override onReady(): void {
    super.onReady()
    this.on('FightBox_mv_COMPLETE', this.onShowOpenMv, this)
  }

  override initView(first = true): void {
    this.cabinets.clear()
    this.onClearTip()
    this.leaving = disposeNull(this.leaving)
    super.initView(first)
  }

  override playerShowList(): Fighter[] {
    // This layout does the work that the delayed onTick was waiting to start.
    this.gone = disposeNull(this.gone)
    // Has to be empty before addBoss runs; an id left from the last layout would keep a cabinet
    // that is gone.
    this.standing.clear()
    return super.playerShowList()
  }

  override addBoss(role: Fighter): FightHeadBase | undefined {
    // Cabinets are children of grp_1, so none is made until the panel is ready.
    if (role.type === Cabinet) return this._isReady ? this.showCabinet(role).asHead() : undefined
    const head = super.addBoss(role)
    this.bossCId = role.cId ?? 0
    if (head?.hp && head.cId === angryThief)
      head.customBuff(FightHeadBuffId.rage_TZF, FightHeadBuffType.rage, 0)
    return head
  }

  private showCabinet(role: Fighter): DoorHeadOverlay {
    this.standing.add(role.id)
    let cabinet = this.cabinets.get(role.id)
    // Overlays are kept by role id from one layout to the next. A known one is not built again,
    // only opened when its isBuff differs from that of the incoming role.
    if (!cabinet) {
      cabinet = new DoorHeadOverlay(role, this._delegate.sceneId())
      cabinet.scaleX = cabinet.scaleY = scale
      this.cabinets.set(role.id, cabinet)
      this.grp_1.addChild(cabinet)
    } else if (cabinet.isBuff !== role.isBuff) cabinet.openBox()
    return cabinet
  }

  override look(): void {
    if (!this.isIn) return
    // takeAway deletes the current entry during this loop, which a Map allows without skipping
    // others.
    for (const [id, cabinet] of this.cabinets) if (!this.standing.has(id)) this.takeAway(cabinet)
    const left = [...this.cabinets.values()]
    // With three cabinets and no isBuff of 1 the text is tzfTip1, with two it is tzfTip4. A single
    // cabinet gives no tip.
    if (left.length > 1 && left.every(({ isBuff }) => isBuff !== 1))
      this.playInfoTip(left.length === 2 ? 'main@tzfTip4' : 'main@tzfTip1')
  }

  override findHideout(): DisplayObject | undefined {
    return [...this.cabinets.values()].find(({ isBuff }) => isBuff !== 1)
  }

  private takeAway(cabinet: DoorHeadOverlay): void {
    // No connect value means an empty cabinet and sends the event. The thief's number makes the
    // boss talk, and any other value removes the cabinet silently. Number lets a numeric string
    // match too.
    const { connect } = cabinet.role
    this.cabinets.delete(cabinet.id)
    cabinet.parent?.removeChild(cabinet)
    if (!connect) put('FightBox_open_empty')
    else if (Number(connect) === thief) this.disposeArr.push(callLaterTwice(this.onBossTalk, this))
  }

  /** One that has gone is missed a moment later. */
  override userChange(push: FightRolePush): void {
    super.userChange(push)
    const isMine = push.sceneId === this._delegate.sceneId() && push.action === FightRoleAction.leave
    if (!isMine || !this.cabinets.has(push.role.id!)) return
    // Each new departure starts the wait again, so several in quick succession lead to one onTick,
    // 200 ms after the last.
    this.gone?.dispose()
    this.gone = setTimeout(() => this.onTick(), null, 200)
  }

  override onMonsterPropertyChange(change: FightChangePush): boolean {
    const isShown = super.onMonsterPropertyChange(change)
    // A change to a cabinet that the base did not show itself is picked up by a tick.
    if (!isShown && this.cabinets.has(change.id!)) this.onTick()
    this.onClearTip()
    return isShown
  }

  /** He comes out at his own place. */
  onShowOpenMv(isMine: boolean): void {
    const { moveContainer: parent, grp_1 } = this
    this.leaving?.dispose()
    // The position is relative to grp_1 while the movie is put into moveContainer, so the offset
    // of grp_1 is added below.
    const { x, y } = this._delegate.getBossPos(thief)
    if (parent)
      this.leaving = playMovie({
        movie: 'leave_ske_json',
        parent,
        x: grp_1.x + x,
        y: grp_1.y + y,
        scale: 1.6,
        frameRate: 30,
        pool: false,
        onceAutoDispose: true,
      })
    if (isMine) put(FightEvents.select_fighter, -1, this._delegate.sceneId())
  }

  onBossTalk(): void {
    const { bossCId } = this
    if (bossCId === thief) this.say(bossCId, 'main@tzfTalk3', { time: 3000 })
    else {
      this.say(bossCId, 'main@tzfTalk2', { time: 2000 })
      // The tip waits 2000 ms, the time given to the words above, and then stays for 1500 ms.
      setTimeout(() => this.playInfoTip('main@tzfTip2', 1500), null, 2000, this._mapDisposeArr)
    }
  }

  /**
   * A negative ms sets no timer: the tip then stays until something calls onClearTip.
   */
  playInfoTip(text: string, ms = -1): void {
    const doors = this._btnView
    doors?.runOnSkinLoad(() => {
      // Drops the timer of an earlier tip, which would otherwise hide the new one too soon.
      this.onClearTip()
      const { tzf_tip: tip, lbl_remind: label } = doors
      if (!tip || !label || !this.isIn) return
      tip.visible = true
      label.text = tr(text)
      if (ms >= 0) this.hint = setTimeout(this.onClearTip, this, ms)
    })
  }

  onClearTip(): void {
    this.hint = disposeNull(this.hint)
    const tip = this._btnView?.tzf_tip
    if (tip) tip.visible = false
  }

  override onExit(): void {
    this.onClearTip()
    this.gone = disposeNull(this.gone)
    this.leaving = disposeNull(this.leaving)
    super.onExit()
  }
}

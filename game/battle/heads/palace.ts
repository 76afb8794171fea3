/*
 * Adapts a fighter's head to scenes where places are held: it moves between places, waits out a
 * death in view and can also stand for a place nobody occupies. The overrides handle these cases
 * and pass much of the rest to the base class. placeState links successive calls of onUpDatePos
 * and tells a walk from a change of place. Importing the module also registers the class by name.
 */
import { TouchEvent } from '../../../engine/display/touch'
import { Event } from '../../../engine/events/event'
import { removeTweens, tween } from '../../../engine/time/tween'
import type { Image } from '../../../engine/ui/image'
import type { Disposable } from '../../../framework/runtime/disposable'
import { fightClock } from '../../core/fight/fightClock'
import { addDisposableListener } from '../../core/util/disposables'
import { registerGlobal } from '../../core/util/registerGlobal'
import { setImageSource } from '../../core/view/layout'
import { FightHeadType as Kind } from '../../shared/fight'
import { playMovie } from '../../ui/widgets/playMovie'
import { breathe } from '../../ui/widgets/tweenEffects'
import type { Fighter } from '../fighter'
import { countToReturn } from './death'
import { HEAD_SCALE } from './looks'
import { headKinds } from './pool'
import { FightHeadSplitBase } from './split'

/** A fighter has not been given a place yet. */
const NOWHERE = -1
/** Who holds a place in the guilds' war stands there smaller. */
const HOLDING = 0.8 / 0.65

/** A fighter of the palace and of the guilds' war, who goes from place to place. */
export class VCFightHead extends FightHeadSplitBase {
  /**
   * The state of the last move. NOWHERE makes the first placement come without a cloud, so onExit
   * and reset both restore it before the head is used again.
   */
  private placeState = NOWHERE

  get isVisitCapital(): boolean {
    return this.sceneId.toLowerCase().includes('palace')
  }

  override isPlayRebornEffect(): boolean {
    return true
  }

  override onExit(): void {
    super.onExit()
    this.placeState = NOWHERE
  }

  override reset(): void {
    super.reset()
    this.placeState = NOWHERE
  }

  /** Within a place players walk; to another one they vanish in a cloud. */
  override onUpDatePos({ x, y }: { x: number; y: number }, state: number, owner: Disposable[]): void {
    const { placeState: before, parent } = this
    // A walk still under way would go on writing x and y after the head was set elsewhere.
    removeTweens(this)
    if (state === before) {
      tween(this).to({ x, y }, 200)
      return
    }
    if (!this.isVisitCapital && this.userType === Kind.Player) {
      // HOLDING is about 1.23, so a player's head goes to that scale for a state of 1 and back to
      // 1 for a state of 0.
      this.scaleX = this.scaleY = state > 0 ? HOLDING : 1
      this.setAnchor()
    }
    const vanishes = this.uId > 0 && before !== NOWHERE && !!parent
    // showCloud reads the current x and y, hence one call before the move for the old spot and one
    // after it for the new.
    if (vanishes) this.showCloud(owner)
    Object.assign(this, { x, y })
    if (vanishes) this.showCloud(owner)
    this.placeState = state
  }

  private showCloud(owner: Disposable[]): void {
    const { x, y, scaleX: scale } = this
    const once = { pool: false, onceAutoDispose: true, context: { disposeArr: owner } }
    // The cloud belongs to the parent, not to the head, so it stays behind when the head moves on.
    // The caller has checked that there is a parent.
    playMovie({ movie: 'leave_ske_json', parent: this.parent!, x, y, scale, ...once })
  }

  /** The fallen can still be seen: they only wait. */
  override checkDeadEffect(): void {
    const { getUserInfo: record, img_dead: seal } = this
    const { type, hp = 1, nextTime = 0, dieDelay = 0 } = record ?? {}
    const now = fightClock()
    // nextTime is in seconds, dieDelay in milliseconds: with nextTime 100 and dieDelay 95000 the
    // wait holds from 95000 until just before 100000. A missing hp counts as 1, thus as alive.
    const waits = type === Kind.Player && hp <= 0 && nextTime * 1000 > now && now >= dieDelay
    if (seal) seal.visible = !waits
    if (waits) this.waitAtPlace(record!, nextTime)
    else super.checkDeadEffect()
  }

  private waitAtPlace(record: Fighter, nextTime: number): void {
    const { grp_dead: mark, g_time: time, lbl_time: label } = this
    // redraw shows img_guaji by this value, so the lock is gone with the next one.
    record.openDoor = undefined
    this.thisEnough(false)
    if (mark) mark.visible = true
    if (time) Object.assign(time, { visible: true, y: 89 })
    countToReturn(this, nextTime, label, () => {
      if (mark) mark.visible = false
      this.thisEnough(true)
    })
  }

  override redraw(): void {
    const { getUserInfo: record, isMe } = this
    // Nobody knows how strong the others in the palace are; the scene's bar reads it here as well.
    if (record && this.isVisitCapital && !isMe && this.uId > 0 && this.maxHp > 1)
      record.lv = '???' as unknown as number
    // Comes after the level was replaced, as it draws from the same record, and before the lines
    // below, which have the last word on the bar.
    super.redraw()
    const { status = 0, boxKey = 0, openDoor, maxHp = 0 } = record ?? {}
    if (this.img_key) this.img_key.visible = boxKey > 0 && !isMe
    show(this.img_guaji, openDoor, 'icon_visitcapital_lock_png')
    const [, field] = this.sceneId.split('_')
    const title = maxHp > 1 && status > 0 && !this.isVisitCapital
    show(this.img_guildBattle_title, title, `title_guildBattle_${field}_png`)
    if (this.img_guildBattle_title) this.img_guildBattle_title.y = isMe ? -90 : -24
    // With a status, a maxHp of 1 or less hides the bar; without one it stays.
    this.pro_hp.visible = !status || maxHp > 1
    this.showPlace(!!record && status > 0 && !this.uId && !isMe)
  }

  /** A place itself breathes, around its own middle. */
  private showPlace(isPlace: boolean): void {
    const { img_head: picture } = this.cmp_playerhead
    const { held } = this.life
    // The width is 0 until the picture has arrived. The listener then calls refresh, and only that
    // later pass can work out the middle: a width of 160 gives an anchor of 80.
    const isLoaded = picture.width > 0
    held.follow('portrait', isPlace && !isLoaded, () =>
      addDisposableListener(picture, Event.COMPLETE, this.refresh, this),
    )
    if (isPlace && isLoaded) {
      Object.assign(picture, {
        anchorOffsetX: picture.width / 2,
        anchorOffsetY: picture.height / 2,
        x: 110,
        y: 107,
      })
      held.follow('breath', true, () => breathe(picture))
    } else if (!isPlace && held.has('breath')) {
      // Ended first, so that the breathing cannot write over the values restored next.
      held.end('breath')
      Object.assign(picture, { anchorOffsetX: 0, anchorOffsetY: 0, scaleX: HEAD_SCALE, scaleY: HEAD_SCALE })
      setImageSource(picture, picture.source, true)
    }
  }

  /** Their places lie close together: only the portrait itself counts. */
  override onStageTouchEnd(event: TouchEvent): void {
    if (this.isMe) {
      super.onStageTouchEnd(event)
      return
    }
    // Freed on whatever event ends the touch, while only a true END over the portrait selects.
    this.life.held.end('touch')
    const { type, stageX, stageY } = event
    if (type === TouchEvent.END && this.cmp_playerhead.hitTest(stageX, stageY)) this.onSelect()
  }
}

function show(image: Image | undefined, shown: unknown, source: string): void {
  if (!image) return
  image.visible = !!shown
  // Set only when shown, so a name built for a hidden image is not asked for.
  if (shown) image.source = source
}

headKinds.VCFightHead = VCFightHead
registerGlobal('VCFightHead', VCFightHead)

/*
 * Shows a boss who hides in one of the special monsters around him. The server names the holder in
 * the boss's isBuff, which is kept as eludeID. When it changes, moveToTarget takes a picture of
 * the boss, lets it fly, and marks the new holder on arrival; a fresh layout marks him at once,
 * without a flight. All flying bitmaps share one texture, which is freed when the last copy has
 * faded or the scene is cleaned.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { RenderTexture } from '../../../engine/display/texture'
import { now } from '../../../engine/time/clock'
import { removeTweens, tween } from '../../../engine/time/tween'
import { Bitmap } from '../../../engine/ui/image'
import type { Fighter, HeadPlace } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { type FighterId, FightHeadType, type FightSeveralPush } from '../../shared/fight'
import { snapshotHeadLayers } from '../../ui/widgets/headLayers'
import { ChapterPanel } from './chapterPanel'

const flightMs = 500
/**
 * A copy for each 100 ms of a 500 ms flight makes about five; the last has faded some 1250 ms
 * after the start.
 */
const trailEveryMs = 100
const fadeMs = 750
/** The edge of a head is left out of its picture. */
const edge = 20

/**
 * The boss hides in one of those around him: his picture flies there with a trail of fading copies, and whoever holds him
 * bears a mark. Hidden, his head waits unseen at that place.
 */
export class DisguiseChapterPanel extends ChapterPanel {
  private hideout: FighterId = 0
  private bossHead: FightHeadBase | null = null
  private holder: FightHeadBase | null = null
  /** Where he was last put. */
  private bossPlace = { x: 0, y: 0 }
  /** The flying picture, and the trail behind it. */
  private shadows: Bitmap[] = []
  private picture: RenderTexture | null = null
  private trailAt = 0

  /** The look of whoever holds him. */
  get targetIcon(): number {
    return 0
  }

  get boss_cId(): number {
    return 0
  }

  override initView(first = true): void {
    // Has to come first: done later, it would drop the bossHead that addBoss has set meanwhile,
    // and disguise would return at once.
    this.onCleanInScene()
    super.initView(first)
    this.disguise(true)
  }

  /** The fighter that holds him; 0 while he is out. */
  get eludeID(): FighterId {
    return this.hideout
  }

  set eludeID(id: FighterId) {
    this.hideout = id
    const doors = this._btnView
    // The callback reads hideout when it runs, so a skin that loads late shows the state of that
    // moment.
    doors?.runOnSkinLoad(() => {
      if (doors.grp_tip) doors.grp_tip.visible = !!this.hideout
    })
  }

  override addBoss(role: Fighter): FightHeadBase | undefined {
    const head = super.addBoss(role)
    if (head && role.cId === this.boss_cId && head.userType === FightHeadType.Boss) {
      this.bossHead = head
      // Whoever comes while the boss is hidden learns the holder from the record, so no flight is
      // started for it.
      this.eludeID = head.getUserInfo?.isBuff ?? 0
    }
    return head
  }

  override onMonsterPropertyChange2(push: FightSeveralPush): boolean {
    const isShown = super.onMonsterPropertyChange2(push)
    const { isBuff = 0 } = this.bossHead?.getUserInfo ?? {}
    if (this.bossHead && isBuff !== this.eludeID) {
      // Set before the flight, because disguise finds the new holder by it. From 7 to 0 nobody
      // matches, and he flies home.
      this.eludeID = isBuff
      this.moveToTarget()
    }
    return isShown
  }

  override getBossPos(role: Fighter): HeadPlace {
    // Until the trail is gone, a new layout finds the boss where his picture is, not at home.
    const [flying] = this.shadows
    return flying && role.id === this.bossHead?.id ? { x: flying.x, y: flying.y } : super.getBossPos(role)
  }

  /** Marks whoever holds the boss. Without `force` marks only go: a new one waits until he has arrived. */
  disguise(force: boolean): void {
    const { bossHead, targetIcon } = this
    this.holder = null
    if (!bossHead) return
    for (const head of this.monsterList.filter(({ userType }) => userType === FightHeadType.SpecialMonster)) {
      const look = head.id === this.eludeID ? targetIcon : 0
      if (look) this.holder = head
      // From holder 7 to 9, the call without force clears 7 and leaves 9 unmarked; still, holder
      // is already 9, which tells the flight where to go.
      if ((head.getUserInfo?.disguiseId ?? 0) === look || (look && !force)) continue
      const { icon: _, ...record } = head.getUserInfo!
      head.setUserInfo({ ...record, disguiseId: look })
      if (look) this.hideIn(head)
    }
    if (force && !this.holder) this.putBoss(this._delegate.getBossPos(this.boss_cId), true)
  }

  override findHideout(): DisplayObject | undefined {
    return this.holder?.clickComp
  }

  private hideIn(head: FightHeadBase): void {
    this.putBoss(head, false)
    if (this._myTarget) void this.selectTarget(0, this._delegate.sceneId())
  }

  /**
   * Keeps the place apart from the head, which moveToTarget moves for its picture; the next flight
   * starts from here.
   */
  private putBoss({ x, y }: { x: number; y: number }, visible: boolean): void {
    Object.assign(this.bossHead!, { x, y, visible })
    this.bossPlace = { x, y }
  }

  moveToTarget(): void {
    const { bossHead, grp_1 } = this
    if (!bossHead) return
    // Ends a flight still under way with its tweens; otherwise its last step would mark the new
    // holder too early.
    this.disposeTexture()
    const home = this._delegate.getBossPos(this.boss_cId)
    const [width, height] = [bossHead.width - edge, bossHead.height - edge]
    bossHead.parent?.setChildIndex(bossHead, 0)
    // Seen at home just for the snapshot. He is hidden again before this method returns, so no
    // frame shows him there.
    Object.assign(bossHead, { visible: true, x: home.x, y: home.y })
    this.setOwner(bossHead, null)
    this.picture = snapshotHeadLayers(this, home, width, height)
    this.disguise(false)
    bossHead.visible = false
    const { x, y } = this.holder ?? home
    const flying = new Bitmap(this.picture)
    Object.assign(flying, this.bossPlace, { anchorOffsetX: width / 2, anchorOffsetY: height / 2 })
    this.shadows.push(flying)
    grp_1.addChild(flying)
    tween(flying, { onChange: () => this.onMovIngHandler() })
      .to({ x, y }, flightMs)
      .call(() => {
        // The landed picture stays first in shadows, unseen; endTrail takes that as the sign that
        // the flight is over.
        flying.visible = false
        this.disguise(true)
        this.endTrail()
      })
  }

  onMovIngHandler(): void {
    const [flying] = this.shadows
    if (!flying || !this.picture || now() - this.trailAt < trailEveryMs) return
    this.trailAt = now()
    const copy = new Bitmap(this.picture)
    // The flying picture is anchored at its middle and the copy at its corner, hence the offset is
    // taken off.
    copy.x = flying.x - flying.anchorOffsetX
    copy.y = flying.y - flying.anchorOffsetY
    this.shadows.push(copy)
    this.grp_1.addChildAt(copy, 0)
    tween(copy)
      .to({ alpha: 0 }, fadeMs)
      .call(() => {
        copy.parent?.removeChild(copy)
        this.shadows = this.shadows.filter((shadow) => shadow !== copy)
        this.endTrail()
      })
  }

  /** With the last copy the picture goes, too. */
  private endTrail(): void {
    const [flying] = this.shadows
    if (this.shadows.length === 1 && !flying!.visible) this.disposeTexture()
  }

  disposeTexture(): void {
    // Tweens and bitmaps go before the texture that they still show.
    for (const shadow of this.shadows) {
      removeTweens(shadow)
      shadow.parent?.removeChild(shadow)
    }
    this.shadows = []
    this.picture?.dispose()
    this.picture = null
  }

  onCleanInScene(): void {
    this.disposeTexture()
    this.eludeID = 0
    this.bossHead = this.holder = null
  }

  override onExit(): void {
    this.onCleanInScene()
    super.onExit()
  }
}

/**
 * While 206 hides, his holder bears the disguiseId 242.
 */
export class ChapterPanel19 extends DisguiseChapterPanel {
  override get boss_cId(): number {
    return 206
  }

  override get targetIcon(): number {
    return 242
  }
}

export class ChapterPanel40 extends DisguiseChapterPanel {
  override get boss_cId(): number {
    return 404
  }

  override get targetIcon(): number {
    return 409
  }
}

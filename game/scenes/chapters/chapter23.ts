/*
 * Runs a boss stage in which a tap on a window starts a timed shadow that fights beside the boss.
 * The end of that shadow is never set here: it is read from a buff on the boss's head, and the
 * fighter list, the visibility of both extra heads, the background and the notices all follow from
 * it. Only the end seen at the last look is remembered, so that a start or a finish is told once.
 * Guarding, healing, knocking and the big stunt are left to shared helpers.
 */
import { resources } from '../../../engine/resource/resourceManager'
import { tr } from '../../../framework/data/locale'
import type { Fighter, PlayedLog } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import type { Tap } from '../../battle/panel/fightPanel'
import { screens } from '../../core/session/screens'
import { serverNow } from '../../core/time/serverClock'
import { FightHeadBuffType, FightHeadType } from '../../shared/fight'
import { isSweep, playHighStunt } from './bossStunt'
import { isStanding, thing } from './chapterPanel'
import { GuardedBossPanel, tellOfGuard } from './guardedBoss'
import { GuardedHealer } from './guardedHealer'
import { isKnock, knock } from './knock'
import { timedBoss } from './timedBoss'

const master = 234
const companion = 20009
const window = 270
const shadow = 237
const sunlit = 'bg_mission_2302_1_jpg'
const looks = { closed: '244', open: '245' }

/** Sunlight through a window throws the master's shadow, and he fights it while it lasts. */
export class ChapterPanel23 extends GuardedBossPanel {
  readonly patient = new GuardedHealer(this, 230, 233, tellOfGuard)
  /** Until when there was to be a shadow, at the last look. */
  private lastEnd = 0

  /**
   * The load is started but not awaited, so opening the panel does not wait for the picture, and a
   * failed load is swallowed.
   */
  static override show(...scene: Parameters<typeof GuardedBossPanel.show>) {
    // The light has to be there when the window opens.
    void resources.load(sunlit).catch(() => {})
    return super.show(...scene)
  }

  /** Until when his shadow fights beside him. */
  private get shadowEnd(): number {
    // Zero stands for no shadow, and callers test it as a flag. It is also the answer outside and
    // while the master is not standing.
    const head = this.isIn ? this.head(master) : undefined
    const buff = isStanding(head) ? head!.getBuff(FightHeadBuffType.yingZi) : null
    return buff?.duration ?? 0
  }

  override playerShowList(): Fighter[] {
    const fighters = super.playerShowList()
    if (!this.isIn) return fighters
    const { shadowEnd, _data } = this
    const icon = shadowEnd ? looks.open : looks.closed
    return [
      ...fighters,
      thing('window', window, { icon, timeSpot: _data.timer ?? 0, pickEnable: !shadowEnd }),
      { id: 'shadow', type: FightHeadType.SpecialMonster, cId: shadow, timeSpot: shadowEnd },
    ]
  }

  override isAlwaysUpdateUserInfo(head: FightHeadBase): boolean {
    return head.cId === window || head.cId === shadow || super.isAlwaysUpdateUserInfo(head)
  }

  override addBoss(role: Fighter): FightHeadBase | undefined {
    return timedBoss(this, role)
  }

  override look(): void {
    super.look()
    const { shadowEnd, isIn } = this
    const [opening, double] = [this.head(window), this.head(shadow)]
    if (opening) {
      opening.visible = isStanding(this.record(master))
      // The label is reached only after the skin has loaded, and a skin without this bar is passed
      // over.
      opening.runOnSkinLoad(() => {
        if (opening.progress_1) opening.progress_1.lbl_info.text = tr('main@opening')
      })
    }
    if (double) {
      double.visible = !!shadowEnd
      double.fightSelectEnabled = false
    }
    if (isIn) this.tellShadow(shadowEnd)
    this.layOutAt(shadowEnd)
    this.refreshBg()
  }

  private tellShadow(end: number): void {
    // The former end is taken before it is overwritten, as the two together decide. From 0 to 500
    // the shadow has come, so the tip and the talk play; from 500 to 500 or to 530 nothing is
    // said; from 500 to 0 the closing tip comes only if the clock has reached 500.
    const { lastEnd } = this
    this.lastEnd = end
    if (!end && lastEnd && lastEnd <= serverNow()) screens.tooltip(tr('main@bts_tip2'))
    if (!end || lastEnd) return
    screens.tooltip(tr('main@bts_tip3'))
    this._plotDelegate?.plot(
      [
        { pid: 0, role: 2, cId: companion, desc: 'main@bts_sp1', dir: 1 },
        { pid: 1, role: 3, cId: master, desc: 'main@bts_sp2', dir: 1 },
        { pid: 2, role: 2, cId: companion, desc: 'main@bts_sp3', dir: 1 },
      ],
      100,
    )
  }

  override refreshBg(): void {
    // The base sets its own picture first; the sunlit one must come after it to stay.
    super.refreshBg()
    if (this.shadowEnd && this.bg_fight1) this.bg_fight1.source = sunlit
  }

  override meet(head: FightHeadBase): boolean {
    if (head.cId !== window) return false
    const { timeSpot = 0 } = head.getUserInfo ?? {}
    const isOpening = timeSpot > serverNow()
    // With the clock at 100, a timeSpot of 105 gives only the tip, 0 gives the tip and also acts
    // on the window, and 95 acts without a tip. During a shadow the action is held back, yet the
    // tap still counts as handled.
    if (isOpening || !timeSpot) screens.tooltip(tr('main@bts_tip4'))
    if (!isOpening && !this.shadowEnd) void this.actOn(head)
    return true
  }

  override selectTarget(...tap: Tap): Promise<void> {
    return isKnock(this, tap) ? knock(this) : super.selectTarget(...tap)
  }

  override actAttackItem(log: PlayedLog, delay: number): void {
    if (isSweep(this, log)) playHighStunt(this, log, delay, 'HaMaGong')
    else super.actAttackItem(log, delay)
  }
}

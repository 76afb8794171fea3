/*
 * Shows one arena: who holds it, what holding it brings, and the fighters around it. Each time the
 * fighters are listed, the holder is looked up and a change of guild is told; while nobody holds
 * the arena, a made-up fighter is added to the list. A tap on that one is turned into the request
 * to take the place. Changes of monsters and appearance pushes set off the master's arrival, which
 * plays outside this panel and has to be ended on exit.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { Fighter, HeadPlace } from '../../../battle/fighter'
import type { FightHeadBase } from '../../../battle/heads/fightHeadBase'
import { inRow } from '../../../battle/roster/slots'
import { getUserField } from '../../../core/player/userField'
import { screens } from '../../../core/session/screens'
import { serverNow } from '../../../core/time/serverClock'
import { getSafeArea } from '../../../core/util/safeArea'
import { GREEN } from '../../../core/view/colours'
import { colorHtml } from '../../../core/view/format'
import { escapeMarkup, setHtmlText } from '../../../core/view/richText'
import { SEAT_HP } from '../../../scenes/event/eventFightPanel'
import { PAY_EVERY } from '../../../shared/events/guildBattle'
import {
  type FightAppearPush,
  type FighterId,
  FightHeadType,
  type FightSnapshot,
  type FightType,
} from '../../../shared/fight'
import { floatBob } from '../../../ui/widgets/tweenEffects'
import type { FightDelegate } from '../../../world/delegates/fightDelegate'
import { GuildBattleMainPanel } from '../plan/guildBattleMainPanel'
import { GuildBattleLiveRankView } from './guildBattleLiveRankView'
import { GuildBattleSceneView } from './guildBattleSceneView'
import { MasterArrival } from './masterArrival'

/** Stands for the free arena among those who are there. */
const FREE = 'djst'
/**
 * Handed on as the target's id when the free arena is tapped, in place of FREE.
 */
const TAKE = -1

/** An arena: one stands there, and the others want his place. */
export class GuildBattleFightScene extends GuildBattleSceneView {
  declare grp_rank: Group
  declare grp_tips: Group
  declare btn_goto: Button & { img_arrow: Image }
  /** Whose it is, and what it brings. */
  declare lbl_tip1: Label
  declare lbl_tip2: Label

  protected override readonly stepY = 135

  /** Whose it was when the player heard of it last; nothing before he has heard of anybody. */
  private guildShown: number | undefined
  private readonly arrival = new MasterArrival()

  constructor(type: FightType, data: FightSnapshot, delegate: FightDelegate) {
    super(type, data, delegate, 'GuildBattleFightSceneSkin')
  }

  override get maxCount(): number {
    // Two rows, the number that getNPCPos lays out: from slot inRow on, everybody goes to the
    // second one.
    return 2 * inRow
  }

  override get isNeedMs(): boolean {
    return false
  }

  private get grade(): number {
    return this.battle.baseData[this._delegate.cId]?.grade ?? 0
  }

  override onReady(): void {
    super.onReady()
    this.showAutoFight()
    // Below the place's own bar, wherever the screen begins.
    for (const part of [this.grp_rank, this.grp_tips]) part.top += getSafeArea().top
    this.tap(this.btn_goto, () => GuildBattleMainPanel.show())
    this.disposeArr.push(floatBob(this.btn_goto.img_arrow, { offsetY: 10, duration: 1000 }))
    this.grp_rank.addChild(new GuildBattleLiveRankView(this._delegate.isCross()))
  }

  override onExit(): void {
    // The movie hangs on the stage and not in this panel, so it would play on after the scene has
    // gone.
    this.arrival.dispose()
    super.onExit()
  }

  // The own place

  private get isHolding(): boolean {
    return this.seat > 0
  }

  protected override showSeat(): void {
    this.arrangeForSeat()
    // Whoever does not hold the place reads what it would bring. The holder gets his countdown at
    // once, without waiting for the next tick.
    if (!this.isHolding) setHtmlText(this.lbl_tip2, tr('guildBattle@getIntegral1', { v: this.grade }))
    else this.onTimer()
  }

  override refreshBg(): void {
    super.refreshBg()
    // The holder sees another picture of the same map. It is set after super, so that it has the
    // last word.
    if (this.bg_fight && this.isHolding) this.bg_fight.source = `bg_guildBattle_${this._delegate.cId}_1_jpg`
  }

  protected override onTimer(): void {
    if (!this.isHolding || !this.lbl_tip2) return
    // It has paid first at that moment.
    const since = serverNow() - this.seatTime
    // A seat time still ahead is counted down to: 10 seconds before it, since is -10 and t is 10.
    // After it, t is the rest of the current beat. If PAY_EVERY were 5, 12 seconds would give 5 -
    // 2 = 3, and exactly 10 would give 5, not 0.
    const t = since < 0 ? -since : PAY_EVERY - (since % PAY_EVERY)
    setHtmlText(this.lbl_tip2, tr('guildBattle@getIntegral2', { t, v: this.grade }))
  }

  protected override tellSeat(): void {
    // The loss of the place is not told here.
    if (this.isHolding) screens.tellSuccess(tr('guildBattle@tip4'))
  }

  // Who is there

  override playerShowList(): Fighter[] {
    const shown = super.playerShowList()
    // The own seat decides first; otherwise the first player with a status other than 0 is the
    // holder.
    const holder = this.isHolding
      ? this._meInfo
      : shown.find(({ type, status }) => type === FightHeadType.Player && status)
    this.tellHolder(holder)
    if (holder) return shown
    const { Player: type } = FightHeadType
    // Built like a player with status 1, so that isTopBoss and getBossPos put it where a holder
    // would stand. Its id is what selectTarget knows it by.
    const seat = {
      id: FREE,
      type,
      uId: 0,
      iconUrl: 'tip_guildBattle_go_png',
      status: 1,
      hp: SEAT_HP,
      maxHp: SEAT_HP,
    }
    return [...shown, seat]
  }

  private tellHolder(holder: Fighter | null | undefined): void {
    const guild = holder ? (this.isHolding ? getUserField('guildId') : (holder.guild ?? 0)) : 0
    // A free arena counts as guild 0. As guildShown starts undefined, even that differs the first
    // time and gets its text. When a holder is followed by another of the same guild, nothing is
    // written or told again.
    if (guild === this.guildShown) return
    this.guildShown = guild
    if (!holder) {
      setHtmlText(this.lbl_tip1, tr('guildBattle@nobhzl'))
      return
    }
    const server = holder.sId ? `(${tr('main@serverShow1', { v: holder.sId })})` : ''
    // Name and server are escaped before the colour is put around them: markup in a guild's name
    // stays plain text, while that of colorHtml still works.
    const name = escapeMarkup((this.isHolding ? this.battle.guildName : (holder.guildName ?? '')) + server)
    const isOwn = guild === getUserField('guildId')
    setHtmlText(this.lbl_tip1, tr('guildBattle@zlbh') + (isOwn ? colorHtml(name, GREEN) : name))
    // Only a mate's success is told here; the player's own is left to tellSeat.
    if (isOwn && !this.isHolding)
      screens.tooltip(
        tr('guildBattle@tip5', { name: escapeMarkup(holder.name ?? ''), mapName: this._delegate.name() }),
      )
  }

  override async selectTarget(
    id: FighterId,
    sceneId: string,
    role?: Partial<Fighter> | null,
    head?: FightHeadBase | null,
  ): Promise<void> {
    // The made-up fighter's role and head are not passed on, as nobody real stands behind them.
    if (id === FREE) await super.selectTarget(TAKE, sceneId)
    else await super.selectTarget(id, sceneId, role, head)
  }

  // Where they stand

  override isTopBoss({ status = 0, type }: Fighter): boolean {
    return status > 0 || type === FightHeadType.Boss
  }

  override getBossPos({ status = 0 }: Fighter): HeadPlace {
    // A holder, or the free place, goes to grp_up; a boss without status goes to grp_boss.
    return this.from(status > 0 ? this.grp_up : this.grp_boss, 0, 0)
  }

  /** From the right, beside the way back to the plan; then above them. */
  override getNPCPos(slot: number): HeadPlace {
    const row = slot < inRow ? 2 : 1
    // If inRow were 4, slot 0 would get x = 3 steps and slot 3 would get 0. Slot 4 begins again at
    // 3 steps, with y at 135 instead of 270.
    const x = (inRow - 1 - (slot % inRow)) * this.stepX
    return { ...this.from(this.grp_down, x, row * this.stepY), normal: true }
  }

  // The master

  override onMonsterPropertyChange(change: Partial<Fighter> & { sceneId?: string }): boolean {
    // Read before super gets the change, so that it is the old value whatever super does with the
    // data.
    const { nextTime } = this._data.ms.find(({ id }) => id === change.id) ?? {}
    const isShown = super.onMonsterPropertyChange(change)
    // A change that names no scene is taken as one of this scene.
    const isHere = !change.sceneId || change.sceneId === this._delegate.sceneId()
    // Other changes say nothing of a return either: he has to have been away.
    if (isHere && nextTime && !change.nextTime) this.arrival.show(this._data.ms[0]?.cId)
    return isShown
  }

  override bossAppear(push: FightAppearPush): void {
    super.bossAppear(push)
    // Super gets every push, but the movie plays only for one of this scene.
    if (push.sceneId === this._delegate.sceneId()) this.arrival.show(push.ms[0]?.cId)
  }
}

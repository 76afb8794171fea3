/*
 * Plays back a guild boss fight whose outcome is already in the reply, with a countdown and a
 * running damage total laid over it. The static show() registers the reply and an end handler with
 * the shared replay delegate, then opens the panel. Rounds add the player's hits to the total, and
 * a one-second clock shortens the time. Both numbers go to the overlay, which hands the damage on
 * to the live ranking. At the end the settlement box receives them, and only closing that box runs
 * the caller's finish.
 */
import { tr } from '../../../../framework/data/locale'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { setInterval } from '../../../../framework/runtime/timers'
import { Component } from '../../../../framework/ui/component'
import { UI } from '../../../../framework/ui/ui'
import type { Label } from '../../../../framework/ui/widgets/labels'
import {
  type FightReply,
  fightReplayDelegate,
  type ReplayEnd,
} from '../../../battle/replay/fightReplayDelegate'
import { FightReplayPanel } from '../../../battle/replay/fightReplayPanel'
import { getSessionValue, setSessionValue } from '../../../core/session/sessionValues'
import type { RewardEntry } from '../../../core/types/records'
import { getSafeArea } from '../../../core/util/safeArea'
import { disposeNull } from '../../../core/view/delays'
import type { FightRecord, FightType } from '../../../shared/fight'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { BossHurtRankView } from './hurtRankView'
import { GuildBossSettlementBox } from './settlementBox'

export type GuildBossReply = FightRecord & { awds?: RewardEntry[] }

/** How long a fight lasts, in seconds. */
const LONGEST = 30

/** The player's fight against a boss, who is beaten by many: what counts is how much he has taken from him. */
export class GuildBossFight extends FightReplayPanel {
  private readonly hud = new GuildBossFightHud()
  private readonly reply: GuildBossReply
  seconds = LONGEST
  damage = 0
  private clock: Disposable | null = null

  static override show(type: FightType, reply: any, finish: ReplayEnd = (close) => close()): GuildBossFight {
    // `panel` is assigned two lines further down, so this handler must not run before the
    // constructor has returned.
    const end: ReplayEnd = (close) => panel.settle(() => finish(close))
    fightReplayDelegate.set(type, reply as FightReply, end)
    const panel = new GuildBossFight(type, reply)
    return UI.openBox(panel)
  }

  constructor(type: FightType, reply: GuildBossReply) {
    super(type, reply, fightReplayDelegate)
    this.reply = reply
    this.setName('GuildBossFight')
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    super.onReady()
    const { trht } = this.reply.fightResult
    setSessionValue('guild_boss_trht', trht)
    if (this.bg_fight) this.bg_fight.source = 'bg_jinlan_juyitang_2_jpg'
    if (this.cop_top) this.cop_top.visible = false
    this.addChild(this.hud)
    this.hud.start(trht)
    this.showState()
  }

  override replay(): void {
    const { logs } = this._data
    // Taken before super.replay(), so the blows counted below belong to the round that was current
    // on entry. Two rounds of 350 bring the total from 0 to 350 and then 700.
    const round = logs?.[this.round]
    if (this.round === 0) this.clock = setInterval(this.countDown, this, 1000, this.disposeArr)
    super.replay()
    for (const { fId, rht = 0 } of round ?? []) if (fId === this._myId) this.damage += rht
    this.showState()
  }

  private countDown(): void {
    this.seconds = Math.max(0, this.seconds - 1)
    if (!this.seconds) this.stopClock()
    this.showState()
  }

  private stopClock(): void {
    this.clock = disposeNull(this.clock)
  }

  private showState(): void {
    this.hud.update(this.seconds, this.damage)
  }

  override skipFight(): void {
    if (this.isLeaving) return
    this.stopClock()
    const { logsTime = [], trht } = this.reply.fightResult
    // A last log time of 2000 ms gives 30 - 1 - 2 = 27 seconds; without log times 29 remain. The
    // damage is set to the fight's total instead of being added to, so rounds already played do
    // not count twice.
    this.seconds = Math.max(0, LONGEST - 1 - Math.ceil((logsTime.at(-1) ?? 0) / 1000))
    this.damage = trht
    // Shown and stored before the base class skips, because settle() reads both fields when the
    // fight ends.
    this.showState()
    super.skipFight()
  }

  private settle(close: () => void): void {
    this.stopClock()
    const { damage: hurt, seconds: lft } = this
    const result = { hurt, lft, bossName: getSessionValue<string>('gBossName') }
    UI.openBox(new GuildBossSettlementBox(), this.reply.awds ?? [], result).exit(close)
  }
}

/** Over the fight: how long it still lasts, and who has hurt the boss most. */
class GuildBossFightHud extends Component {
  declare lbl_countDown: Label
  private readonly ranks = new BossHurtRankView()

  constructor() {
    super()
    this.skinName = 'ViewGuildBossFightSkin'
    Object.assign(this, { left: 0, right: 0, top: getSafeArea().top, bottom: 0 })
    Object.assign(this.ranks, { left: 0, bottom: 100 })
    this.touchEnabled = false
  }

  start(fought: number): void {
    this.addChild(this.ranks)
    // Not awaited: the fight goes on while the ranking is fetched.
    void this.ranks.start(getSessionValue('gBossModel'), fought)
  }

  update(seconds: number, damage: number): void {
    // The label exists only once the skin has loaded, and the first update may come earlier.
    this.runOnSkinLoad(() => {
      this.lbl_countDown.text = `${seconds}${tr('main@sec')}`
    })
    this.ranks.update(damage)
  }
}

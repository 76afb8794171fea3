/*
 * Shows a prepared fight as a scene whose pace is set from outside. Events on the bus let a round
 * pass, bring in fighters, make somebody speak or play the boss's effect. The view answers with
 * one event when the rounds have run out and with another when the player skips, and fades out in
 * both cases. It builds on the replay panel, hands it one round at a time, and replaces its places
 * and scales.
 */
import { tween } from '../../../../engine/time/tween'
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Fighter, HeadPlace } from '../../../battle/fighter'
import type { FightHeadBase } from '../../../battle/heads/fightHeadBase'
import type { FightReply } from '../../../battle/replay/fightReplayDelegate'
import { FightReplayPanel } from '../../../battle/replay/fightReplayPanel'
import { playStoryVoice } from '../../../core/audio/sounds'
import { NewbieStatEvent, SpotStatEvent } from '../../../core/report/statEvents'
import { spotStat, statEvent } from '../../../core/report/statReport'
import { getSafeArea } from '../../../core/util/safeArea'
import { type FighterId, FightType } from '../../../shared/fight'
import { attachModule } from '../../../ui/views/moduleBehavior'
import { FightDelegate } from '../../../world/delegates/fightDelegate'
import { SceneCurtainView } from '../small/sceneCurtainView'
import { bossId } from './fightRecord'
import { destoryFight2Res } from './fightRes'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** The guide lets one round pass, or the last one and the end. */
    replay_one_step: true
    /**
     * Plays one more round and then starts the fight, so that what is left runs on without further
     * steps.
     */
    replay_start: true
    guide_fight_talk: true
    guide_boss_skill_pre: true
    /**
     * Its payload is the list of fighters who join.
     */
    guide_user_change: true
    /** All rounds have been seen. */
    guide_fight2_done: true
  }
}

class GuideFightDelegate extends FightDelegate {
  isFirst = false

  override isReplay(): boolean {
    return true
  }

  override isGuide(): boolean {
    return true
  }

  override fightType(): FightType {
    return FightType.guide
  }

  override res(): string {
    return 'battlescene_1_jpg'
  }
}

/** Where they stand, in the order in which they came. */
const places: readonly HeadPlace[] = [
  { x: -200, y: 700 },
  { x: 200, y: 700 },
  { x: -408, y: 974 },
  { x: -136, y: 974 },
  { x: 136, y: 974 },
  { x: 408, y: 974 },
  { x: 0, y: 1248 },
  { x: 272, y: 1248 },
]
/** The group of the heads is smaller by as much as they are larger. */
const groupScale = 0.65
const talkMs = 2200
const fadeMs = 1000

interface GuideTalk {
  talk: string
  id: FighterId
  dir: 'left' | 'right'
}

/** A staged fight: the guide decides when its rounds come, and who says what between them. */
export class GuideFightView extends FightReplayPanel {
  declare btn_juqing_skip: Button

  static override show(record: any, isFirst: any = false): GuideFightView {
    const delegate = new GuideFightDelegate()
    delegate.isFirst = isFirst
    SceneCurtainView.show()
    return UI.runScene(new GuideFightView(FightType.guide, record as FightReply, delegate, 'GuideFightSkin'))
  }

  override onReady(): void {
    super.onReady()
    attachModule(this, 'guide_wb')
    // A part may be missing, so each is checked before it is hidden.
    for (const part of [this.cop_top, this.cop_bottom, this.my, this.btn_skip]) if (part) part.visible = false
    if (this.grp_bottom) this.grp_bottom.bottom = 10
    this.btn_juqing_skip.top += getSafeArea().top
    this.tap(this.btn_juqing_skip, this.skipFight, this)
    this.on('replay_one_step', this.replay, this)
    this.on('replay_start', () => {
      this.replay()
      this.fightStart()
    })
    this.on('guide_fight_talk', this.say, this)
    // Without a head for the boss the effect is left out.
    this.on('guide_boss_skill_pre', () => this.getFighter(bossId)?.addMovie('skill_devill_1', 1, 355, false))
    this.on('guide_user_change', this.join, this)
    this.on('shake_scene', this.shake, this)
  }

  override onExit(): void {
    // What was loaded ahead for this fight is released on leaving, whether it was skipped or seen
    // to its end.
    destoryFight2Res()
    // What comes next brings its own music.
    this._changeBgm = false
    super.onExit()
  }

  // Rounds

  override replay(): void {
    // The counter moves on with each call, so the call after the last round finds no logs and ends
    // the fight.
    const logs = this._data.logs?.[this.round++]
    if (logs) this.oneFight({ logs })
    else {
      // Listeners hear of the end at once, while the picture stays for a second and takes another
      // to fade.
      this.fadeOut(fadeMs)
      this.removeReplay()
      put('guide_fight2_done')
    }
  }

  /** The next scene takes its place. */
  private fadeOut(wait = 0): void {
    const motion = tween(this).wait(wait).to({ alpha: 0 }, fadeMs)
    // The tween is handed over for disposal, or it could go on changing a view that is already
    // gone.
    this.disposeArr.push({ dispose: () => motion.stop() })
  }

  override skipFight(): void {
    // A second call finds the flag set, so the statistics and the event go out only once.
    if (this.isLeaving) return
    this.isLeaving = true
    spotStat({ type: SpotStatEvent.guideFightSkip })
    statEvent({ type: NewbieStatEvent.guideFightSkip })
    console.log('跳过')
    this.fadeOut()
    put('guide_skip_fight')
  }

  private say({ talk, id, dir }: GuideTalk): void {
    // The voice is named after what follows the '@': 'guide@boss1' plays 'boss1_mp3'. Without an
    // '@' indexOf gives -1, the slice starts at 0 and the whole key is used.
    playStoryVoice(`${talk.slice(talk.indexOf('@') + 1)}_mp3`)
    this.showTalk({ talk: tr(talk), id }, false, talkMs, dir)
  }

  // Who is there

  private join(fighters: Fighter[]): void {
    // Arrivals go to the end of the list, since the order decides who stands where. The cache is
    // reset and a tick forced so that the longer list is looked at right away.
    this._data.ps.push(...fighters)
    this.resetTickCache()
    this.onTick(true)
  }

  override playerShowList(): Fighter[] {
    return [...this._data.ms, ...this._data.ps] as Fighter[]
  }

  override isTopBoss({ id }: Fighter): boolean {
    return id === bossId
  }

  override getBossPos(): HeadPlace {
    return { x: 0, y: 0 }
  }

  /** New heads ask for a place before they are given theirs, and count the boss. */
  override getPos(slot: number): HeadPlace {
    // Eight places serve the player, six masters and the traitor. A slot beyond them, which
    // counting the boss can give, falls back to the last place instead of undefined.
    return places[slot] ?? places.at(-1)!
  }

  override playerScaleX(): number {
    // In a group drawn at 0.65, a scale of 0.8 / 0.65 = 1.23 shows the head at 0.8 of its size.
    return 0.8 / groupScale
  }

  override playerScaleY(): number {
    return 0.8 / groupScale
  }

  override addPlayer(role: Fighter): FightHeadBase | undefined {
    return super.addPlayer(role, true)
  }

  override addBoss(role: Fighter): FightHeadBase | undefined {
    const head = super.addBoss(role)
    // 1 / 0.65 = 1.54 cancels the scale of the group, so the boss is seen at full size.
    if (head) head.scaleX = head.scaleY = 1 / groupScale
    return head
  }

  override talkDirChange(): void {}
}

/*
 * Draws a group of chain fighters as one overlay with a number. In a layout, playerShowList lets
 * only the anchor through and counts the others, then addBoss hands the anchor to showChains,
 * which passes that count on; so the count has to be ready before the heads are added. Leaving
 * fighters lead to a tick, and initView throws the overlay away.
 */
import { tr } from '../../../framework/data/locale'
import type { Fighter, HeadPlace } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { FightEvents } from '../../core/fight/fightEvents'
import { screens } from '../../core/session/screens'
import { FightHeadType, type FightRolePush } from '../../shared/fight'
import { ChainsOverlay } from './chainsOverlay'
import { ChapterPanel, isStanding } from './chapterPanel'

const { Alien_Monster: Chain } = FightHeadType
/** Stands for all chains; the others are only counted. */
const anchor = 269
const leader = 225

/** A leader in chains: each that is struck off makes him easier to hit, and hurts him. */
export class ChapterPanel22 extends ChapterPanel {
  private chains: ChainsOverlay | null = null
  private count = 0

  override onReady(): void {
    super.onReady()
    this.on(FightEvents.fight_boss_talk, this.onBossTalk, this)
  }

  override initView(first = true): void {
    // The overlay lies outside grp_1, so it is taken from its own parent here.
    this.chains?.parent?.removeChild(this.chains)
    this.chains = null
    super.initView(first)
  }

  override roleLeave(push: FightRolePush): void {
    super.roleLeave(push)
    // Nobody sees a single chain go.
    if (push.role.type === Chain || !this.getFighter(push.role.id!)) this.onTick()
  }

  override playerShowList(): Fighter[] {
    const fighters = super.playerShowList()
    const shown = fighters.filter(({ type, cId }) => type !== Chain || cId === anchor)
    // With the anchor and four more chains, five are in the list, one is shown and the count is 4.
    // Once the boss has fallen it is 0.
    this.count = isStanding(this.boss) ? fighters.length - shown.length : 0
    return shown
  }

  override addBoss(role: Fighter): FightHeadBase | undefined {
    if (role.type !== Chain) return super.addBoss(role)
    return this._isReady ? this.showChains(role).asHead() : undefined
  }

  private showChains(role: Fighter): ChainsOverlay {
    const { moveContainer: ground, storyNode, count } = this
    const chains = (this.chains ??= new ChainsOverlay(role))
    chains.sceneId = this._delegate.sceneId()
    // Taking the index of storyNode puts the chains directly beneath it. An overlay that already
    // has a parent is not moved.
    if (!chains.parent && ground && storyNode) ground.addChildAt(chains, ground.getChildIndex(storyNode))
    // The overlay still holds the old number here, so this must come before it is set. From 3 to 2
    // gives lhzTip1, from 1 to 0 lhzTip2. A count that drops because the boss fell gives no
    // message.
    if (chains.chainCount > count && isStanding(this.boss))
      screens.tellSuccess(tr(count ? 'main@lhzTip1' : 'main@lhzTip2'))
    chains.chainCount = count
    return chains
  }

  /** Chains lie on the ground of the scene, below the heads. */
  override getBossPos(role: Fighter): HeadPlace {
    // The base place is relative to grp_1, but the chains are children of moveContainer, so the
    // offset of grp_1 is added for them.
    const place = super.getBossPos(role)
    return role.type === Chain ? { x: place.x + this.grp_1.x, y: place.y + this.grp_1.y } : place
  }

  onBossTalk({ value, cId = 0 }: { value?: number; cId?: number }): void {
    if (value === 1) this.say(cId, 'main@lhzTalk3', { time: 2500, dir: cId === leader ? 2 : 1 }, 100)
  }
}

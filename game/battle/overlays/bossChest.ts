/*
 * Counts down on a boss's chest, plays its opening and then shows the award until a tap closes the
 * view. The countdown and an early tap both lead to open(), and the end of the movie that it
 * starts calls show(). `state` runs from closed through opening to open and decides what a tap
 * does. openChests is shared by all chests, so that the movie's resource is released when the last
 * one leaves.
 */
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { Movie } from '../../../framework/movie/movie'
import { MovieEvent } from '../../../framework/movie/movieEvent'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import type { Disposable } from '../../../framework/runtime/disposable'
import { setInterval } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { disposeNull } from '../../core/view/delays'
import type { FightAward } from '../../shared/fight'
import type { PropItemComp } from '../../ui/items/propItemComp'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { playMovie } from '../../ui/widgets/playMovie'

/** Of a boss's own treasure. */
const countFrom = 3
let openChests = 0

/** The chest of a boss: it opens by itself, or for whoever cannot wait. */
class BossChest extends UIComponent {
  declare rect1: Image
  declare ani1: Group
  declare ani2: Group
  declare img_num: Image
  declare cop_item: PropItemComp
  private state: 'closed' | 'opening' | 'open' = 'closed'
  private chest: MoviePlayer | null = null
  private ticker: Disposable | null = null

  constructor() {
    super()
    this.skinName = 'PanelBossRewardSkin'
  }

  /**
   * Of the awards handed over, the first is shown; an empty list leaves the chest without an item.
   */
  override onReady([award]: readonly FightAward[]): void {
    openChests++
    this.cop_item.visible = false
    const chest = Movie.create('boss_box1_ske_json')
    chest.atLast = true
    this.chest = this.ani1.addChild(chest)
    chest.gotoAndStop('1', 1)
    chest.event(MovieEvent.COMPLETE, () => this.show(award), null, this.disposeArr)
    this.tap(this.rect1, this.onChestTap, this)
    let left = countFrom
    const tick = () => {
      // The first tick comes at once and shows 3, the next ones 2 and 1; after three seconds left
      // is 0 and the chest opens.
      if (left > 0) this.img_num.source = `num_world_boss_${left--}_png`
      else this.open()
    }
    this.ticker = setInterval(tick, null, 1000)
    tick()
  }

  private onChestTap(): void {
    // While the chest is opening a tap matches neither case, so the movie is not started twice.
    if (this.state === 'closed') this.open()
    else if (this.state === 'open') UI.remove(this)
  }

  private open(): void {
    // After an early tap the countdown would otherwise go on and open the chest again.
    this.ticker = disposeNull(this.ticker)
    this.img_num.visible = false
    this.state = 'opening'
    this.chest?.play('1', 1)
  }

  private show(award: FightAward | undefined): void {
    this.state = 'open'
    this.cop_item.visible = !!award
    this.cop_item.setProp(award && { ...award })
    this.disposeArr.push(
      playMovie({ movie: 'icon_4_ske_json', parent: this.ani2, playTimes: 0, pool: false }),
    )
  }

  override onExit(): void {
    this.ticker = disposeNull(this.ticker)
    this.chest?.dispose()
    if (--openChests === 0) releaseFeatureRes('', [], ['boss_box1_ske_json'])
  }
}

export function openBossChest(awards: readonly FightAward[]): void {
  UI.openBox(new BossChest(), awards)
}

/*
 * Shows a captive in chains until the player taps them; the chains then burst in a movie and the
 * view closes. The callback given to openRescue hangs on the view's disposal.
 */
import { removeTweens } from '../../../engine/time/tween'
import type { Group } from '../../../engine/ui/group'
import { Movie } from '../../../framework/movie/movie'
import { MovieEvent } from '../../../framework/movie/movieEvent'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { playSound } from '../../core/audio/sounds'
import { inSession } from '../../core/session/onSessionEnd'
import { FightHeadType } from '../../shared/fight'
import { floatBob } from '../../ui/widgets/tweenEffects'
import type { FightHeadBase } from '../heads/fightHeadBase'

/** A captive waits for the player's hand. */
class RescueView extends UIComponent {
  declare comp_head: FightHeadBase
  declare g_save: Group
  declare mv: Group
  private chains: MoviePlayer | null = null

  constructor() {
    super()
    this.skinName = 'RescueSkin'
  }

  override onReady(): void {
    const { comp_head, g_save, mv } = this
    comp_head.setUserInfo({ id: 'fenghuzi', type: FightHeadType.Monster, cId: 31, hp: 1, maxHp: 1 })
    const chains = Movie.create('mission_map_4_1_ske_json')
    Object.assign(chains, { x: mv.width / 2, y: mv.height / 2, atLast: true })
    this.chains = mv.addChild(chains)
    // Holds the chains at their first frame until the tap plays them.
    chains.gotoAndStop('1', 1)
    floatBob(g_save, { offsetY: 30 })
    this.tap(mv, this.onSave, this)
  }

  onSave(): void {
    // A second tap would start the movie again and add another listener for its end.
    this.mv.touchEnabled = false
    this.g_save.visible = false
    playSound('jiesuo_mp3')
    // Registered before play so that the end is not missed; the opened chains stay in sight for
    // another 500 ms.
    this.chains?.once(MovieEvent.COMPLETE, () => void this.delayFun(() => UI.remove(this), 500))
    this.chains?.play('1', 1)
  }

  override onExit(): void {
    removeTweens(this.g_save)
    this.chains?.dispose()
  }
}

/** `done` once the view has closed, if the player is still there. */
export function openRescue(done: () => unknown): void {
  // Tied to disposal rather than to the tap, so done also runs when the view is closed in another
  // way.
  UI.openBox(new RescueView()).disposeArr.push({ dispose: inSession(done) })
}

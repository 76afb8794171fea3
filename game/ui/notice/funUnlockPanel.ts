/*
 * Announces a newly opened function in a box, and holds that box back until its turn has come.
 * `showUnlockBox` tries through a `NoBoxRunner` and again when a guide ends, then opens
 * `FunUnlockPanel` with the key and reports when the box exits. The panel plays its movie at once,
 * brings in the title after half a second and can be closed by a tap after 1.7 seconds.
 */
import type { Group } from '../../../engine/ui/group'
import { tr } from '../../../framework/data/locale'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import type { Disposable } from '../../../framework/runtime/disposable'
import { on } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Label } from '../../../framework/ui/widgets/labels'
import { isLevelUpShown } from '../../core/flow/levelUps'
import { getFunRow } from '../../core/gates/funRules'
import { isGuideActive } from '../../core/session/sessionValues'
import type { FunKey } from '../../shared/funKey'
import { NoBoxRunner } from '../views/noBoxRunner'
import { UIOpen } from '../views/uiOpen'
import { addMovieTo } from '../widgets/movies'
import { slamIn } from '../widgets/tweenEffects'

/** Stands in a function's place for the trials that several servers share. */
const crossTrials = -1

/** Tells of a function that has opened. */
export class FunUnlockPanel extends UIComponent {
  declare grp_ani: Group
  declare grp_title: Group
  declare lbl_name: Label
  declare lbl_desc: Label
  private movie: MoviePlayer | null = null
  private isLocked = false

  constructor() {
    super()
    this.skinName = 'CommonUnlockSkin'
  }

  override onReady(key: FunKey | typeof crossTrials): void {
    // Should the panel be made ready again, the earlier movie goes first, so that two never lie in
    // the group.
    this.movie?.dispose()
    this.movie = addMovieTo('fun_unlock_ske_json', this.grp_ani)
    this.movie.frameRate = 36
    this.movie.atLast = true
    this.movie.play('1', 1)
    this.grp_title.visible = false
    void this.delayFun(() => this.showTitle(key), 500)
    // A tap that was meant for what lay here before must not close it.
    this.isLocked = true
    // The title comes at 500 ms, so it can be read for 1200 ms before a tap closes the panel.
    void this.delayFun(() => {
      this.isLocked = false
    }, 1700)
    this.tap(this, () => {
      if (!this.isLocked) UI.remove(this)
    })
  }

  override onExit(): void {
    this.movie?.dispose()
    this.movie = null
  }

  private showTitle(key: FunKey | typeof crossTrials): void {
    // A function without a row leaves both labels empty instead of failing.
    const row = key === crossTrials ? { name: tr('main@cwbTitle'), desc: tr('main@cwbDes') } : getFunRow(key)
    this.lbl_name.text = row?.name ?? ''
    this.lbl_desc.text = row?.desc ?? ''
    this.grp_title.visible = true
    this.disposeArr.push(slamIn(this.grp_title))
  }
}

/** Opens the box once no other one is open and no guide leads the player. */
export function showUnlockBox(key: FunKey, done: () => void): Disposable {
  // Set by `dispose`. A box that is already open then stays, but its exit no longer calls `done`.
  let isOver = false
  const waiting = new NoBoxRunner(() => {
    // Leaving here keeps `guideEnd` subscribed, and that is what brings the next attempt.
    if (isGuideActive()) return
    guideEnd.dispose()
    const box = UIOpen.openBox(new FunUnlockPanel(), key)
    box.exit(() => {
      if (!isOver) done()
    })
  })
  // Only the end of a guide, a false value, tries again. This must stand before the first
  // `execute`, since the callback disposes `guideEnd`.
  const guideEnd = on('is_guiding', (isGuiding) => isGuiding || waiting.execute())
  // While a level-up is on view the runner is set to wait rather than tried at once, so the
  // function comes after the levels.
  if (isLevelUpShown()) waiting.wait()
  else waiting.execute()
  return {
    dispose: () => {
      isOver = true
      guideEnd.dispose()
      waiting.dispose()
    },
  }
}

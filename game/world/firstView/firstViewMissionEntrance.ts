/*
 * Shows a chapter's picture, title and verses one after another, then fades out by itself. `show`
 * loads the theme, opens the box and returns a promise that settles through `done`, either when
 * `removeMe` starts the fade or when the box is closed from elsewhere. Touches are locked from
 * construction until that same moment. If the skin never gets ready, a timer takes the place of
 * the one set in `onReady`.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import { resources } from '../../../engine/resource/resourceManager'
import { removeTweens, tween } from '../../../engine/time/tween'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { getConfig } from '../../../framework/data/tables'
import { setTimeout } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Label } from '../../../framework/ui/widgets/labels'
import { inSession, whileInSession } from '../../core/session/onSessionEnd'
import { loadLocaleTheme } from '../../core/util/localeTheme'
import { reachEdges } from '../../core/view/layout'
import type { MapRow, MissionRow } from '../../shared/world/rows'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { lockTouch } from '../../ui/views/touchLock'
import { UIOpen } from '../../ui/views/uiOpen'
import { hasShown, setShown } from './firstViewMarks'

/** Milliseconds of each fade. */
const fade = 1000
/** Without a skin the box would keep all touches to itself. */
const patience = 10_000

/** The picture, name and verses of a chapter, when the player comes there for the first time. */
export class FirstViewMissionEntrance extends UIComponent {
  static readonly hasShow = hasShown
  static readonly setShown = setShown

  declare img_bg: Image
  declare g_title: Group
  declare lbl_title: Label
  declare g_des_1: Group
  declare g_des_2: Group
  /** For a third verse, where there is one. */
  declare g_des_3: Group
  declare lbl_des_1: Label
  declare lbl_des_2: Label
  declare lbl_des_3: Label

  private release: (() => void) | null = lockTouch()
  private readonly fallback = setTimeout(() => this.removeMe(), null, patience)

  /** Settles when the view begins to fade; the way into the chapter goes on then. */
  static async show(mission: MissionRow): Promise<boolean> {
    try {
      await whileInSession(loadLocaleTheme('theme_mapFirstView_json'))
    } catch (error) {
      // Without the theme there is no view to show, but the way into the chapter must go on, so
      // this settles normally.
      console.warn('first view:', error)
      return true
    }
    return new Promise((resolve) => {
      UIOpen.openBox(
        new FirstViewMissionEntrance(
          mission,
          inSession(() => resolve(true)),
        ),
      )
    })
  }

  constructor(
    private readonly mission: MissionRow,
    private readonly done: () => void,
  ) {
    super()
    this.skinName = `FirstViewMissionEntrance${mission.groupId}Skin`
    this.setAnimation(null)
    this.full()
  }

  override onReady(): void {
    this.addBehavior(new FullViewBehavior('box'))
    this.fallback.dispose()
    reachEdges(this.img_bg)
    const { name = '', desc2 = '' } = this.map ?? {}
    // Empty pieces are dropped: `a||b` gives two verses.
    const verses = desc2.split('|').filter(Boolean)
    this.lbl_title.text = column(name)
    const labels = [this.lbl_des_1, this.lbl_des_2, this.lbl_des_3]
    for (const [i, label] of labels.entries()) label.text = column(verses[i] ?? '')
    // At least two groups take part, even with fewer verses, and at most the three there are.
    const groups = [this.g_des_1, this.g_des_2, this.g_des_3].slice(0, Math.max(2, verses.length))
    const parts = [this.img_bg, this.g_title, ...groups]
    for (const [i, part] of parts.entries()) appear(part, i * fade)
    // Picture and title add two steps to the groups, and one more second lets everything stand.
    // With two groups the last fade ends at 4 s and the view leaves at 5 s.
    void this.delayFun(() => this.removeMe(), (groups.length + 3) * fade)
    this.disposeArr.push({ dispose: () => parts.forEach(removeTweens) })
  }

  /** The player goes on while it fades away. */
  removeMe(): void {
    this.unlock()
    // Comes again from `onExit` after the fade; a promise that is already settled ignores it.
    this.done()
    tween(this)
      .to({ alpha: 0 }, fade)
      .call(() => UI.remove(this))
  }

  /** Also when somebody else closes the box. */
  override onExit(): void {
    // Still running if the box is closed before its skin was ready.
    this.fallback.dispose()
    this.unlock()
    this.done()
    removeTweens(this)
    // `img_bg` is missing when the skin never came. The picture is destroyed only if it is loaded.
    const picture = String(this.img_bg?.source ?? '')
    if (resources.get(picture)) resources.destroy(picture)
    super.onExit()
  }

  private unlock(): void {
    this.release?.()
    // Cleared so that the second call, from `onExit`, does not release the lock twice.
    this.release = null
  }

  private get map(): MapRow | undefined {
    const maps = getConfig('map_json') ?? {}
    // Where several maps share a chapter, the last row gives name and verses. Without a row, the
    // texts stay empty.
    return Object.values(maps).findLast(({ groupId }) => groupId === this.mission.groupId)
  }
}

/** Written from top to bottom. */
const column = (text: string) => [...text].join('\n')

function appear(part: DisplayObject, delay: number): void {
  // Hidden at once, or parts with a later turn would be visible while they wait.
  part.alpha = 0
  tween(part).wait(delay).to({ alpha: 1 }, fade)
}

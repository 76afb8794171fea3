/*
 * Shows one boss of a list, with `refreshView` as the single way in: it takes the boss and its
 * place, derives one of three states and sets the bar, figure and countdown from it. A living boss
 * with a movie appears in `role`, any other one as a still picture. A dead boss that the player
 * has not outgrown gets a countdown, whose end leads back to `refreshView`. Leaving the view stops
 * that countdown and releases the movie's resources.
 */
import type { Label } from '../../../engine/text/label'
import type { ProgressBar } from '../../../engine/ui/controls/progressBar'
import { Image } from '../../../engine/ui/image'
import type { UIElement } from '../../../engine/ui/uiElement'
import { tr } from '../../../framework/data/locale'
import type { Disposable } from '../../../framework/runtime/disposable'
import { Component } from '../../../framework/ui/component'
import { getUserField } from '../../core/player/userField'
import { Countdown } from '../../core/time/countdown'
import { disposeNull } from '../../core/view/delays'
import { setShownInLayout } from '../../core/view/layout'
import type { TrialRow } from '../../shared/tables'
import { releaseFeatureRes } from '../memory/resourceRelease'
import { playClickSound } from './clickSound'
import { setGrey } from './greyed'
import type { MovieView } from './movieView'

/** What the lists of bosses say about one of them. */
export interface ShownBoss {
  name: string
  monsterLv: number
  /** What is left of its life, from 0 to 1. */
  hpPercent: number
  isLock(): boolean
  isAlive(): boolean
  c: TrialRow | null
  /** When it is back, in server seconds. */
  nextTime: number
  /** Its picture at that place of the map. */
  iconRes(position: number): string
  monsterIcon: number
  /** Its movie, if it has one. */
  mvRes: string
}

/**
 * What is left out falls back to no offset, no rotation and a scale of 1. Only the movie is
 * rotated; the offsets apply only to the picture.
 */
interface Stance {
  bottom?: number
  horizontalCenter?: number
  /** Of the picture, and of the movie. */
  scale?: number
  movieScale?: number
  rotation?: number
}

/** Bosses that stand in another way than most, by their pictures. */
const stances: Record<number, Stance | undefined> = {
  5: { bottom: -75 },
  10: { rotation: 10 },
  22: { scale: 0.85, movieScale: 0.85 },
  106: { scale: 0.8 },
  123: { movieScale: 1.02 },
  145: { bottom: -620, horizontalCenter: 230 },
  146: { scale: 0.8, movieScale: 0.8 },
  147: { scale: 0.75, movieScale: 0.75 },
}

/** A boss on the map of his fights: alive, dead until a while, or still locked. */
export class DailyBossItem<Boss extends ShownBoss = ShownBoss> extends Component {
  declare role: MovieView
  declare pro_hp: ProgressBar & { lbl_name: Label }
  declare grp_dead: UIElement
  declare timeNode: UIElement
  declare lbl_time: Label
  declare img_icon: Image
  declare lbl_tip?: UIElement

  /** Only the living have something to say. */
  canTalk = false
  /** It does not light up under the finger. */
  noAnimation = false
  private boss: Boss | null = null
  private position = 0
  private callback: ((boss: Boss) => unknown) | null = null
  /**
   * At most one countdown runs: `refreshView` disposes of the old one before it may start another.
   */
  private clock: Disposable | null = null
  private picture: Image | null = null

  override onReady(): void {
    this.tap(this, this.choose, this)
    // Any other name is handed back unchanged, and so is this one unless the item stands at
    // position 1.
    this.on('get_comp_by_name', (name: unknown) =>
      name === 'guide_btn_wbrole1' && this.position === 1 ? this : name,
    )
  }

  override onExit(): void {
    this.clock = disposeNull(this.clock)
    const { role } = this
    if (!role?.file) return
    // The file's name is needed for the release, so this comes before the movie is disposed of.
    releaseFeatureRes('', [], [role.file])
    role.dispose()
  }

  setCallback(callback: (boss: Boss) => unknown, context?: unknown): void {
    this.callback = callback.bind(context)
  }

  pause(): void {
    this.role.pause()
  }

  resume(): void {
    this.role.resume()
  }

  refreshView(boss: Boss | null, position: number): void {
    this.boss = boss
    this.position = position
    this.canTalk = false
    this.visible = !!boss
    // This happens before the check for an empty place, so that the countdown of an earlier boss
    // cannot bring about a refresh there.
    this.clock = disposeNull(this.clock)
    if (!boss) return
    const isLocked = boss.isLock()
    // Locked outranks alive, so a locked boss counts neither as living nor as dead and gets no
    // countdown.
    const isAlive = !isLocked && boss.isAlive()
    const { pro_hp: bar } = this
    bar.lbl_name.text = `${tr(boss.name)}(${tr('main@lv', { lv: boss.monsterLv })})`
    bar.maximum = 100
    // Rounded down, 0.375 shows as 37, and a boss with less than a hundredth of its life left
    // shows 0 while still alive.
    bar.value = isLocked ? 0 : Math.floor(100 * boss.hpPercent)
    this.noAnimation = isLocked
    this.canTalk = isAlive
    this.grp_dead.visible = !isLocked && !isAlive
    this.currentState = isLocked ? 'disabled' : isAlive ? 'live' : 'dead'
    this.showFigure(boss, isAlive)
    if (this.grp_dead.visible) this.showReturn(boss)
  }

  private choose(): void {
    if (this.boss) this.callback?.(this.boss)
    // The sound comes even if there is no boss or callback, and after the callback has run.
    playClickSound(this)
  }

  private showReturn({ c: row, nextTime }: Boss): void {
    // A missing row or a limit of 0 means no limit. With a limit of 50, a player of level 50 still
    // sees the countdown; from 51 on only the other icon is shown, and no clock is started.
    const isOutgrown = !!row?.lvLimit && getUserField('lv') > row.lvLimit
    this.img_icon.visible = true
    this.img_icon.source = isOutgrown ? 'icon_lv_limit_out_png' : 'icon_yijibai_world_boss_png'
    setShownInLayout(this.timeNode, !isOutgrown)
    if (this.lbl_tip) setShownInLayout(this.lbl_tip, false)
    if (isOutgrown) return
    // It reads the boss and position when it runs, not when the countdown began, so a boss set
    // meanwhile is the one refreshed.
    const again = () => this.refreshView(this.boss, this.position)
    this.clock = new Countdown({
      component: this.lbl_time,
      endTime: nextTime,
      complete: () => void this.delayFun(again, 500),
    })
  }

  private showFigure(boss: Boss, isAlive: boolean): void {
    const { role, pro_hp: bar } = this
    const { movieScale = 1, rotation = 0 } = stances[boss.monsterIcon] ?? {}
    const isMoving = isAlive && !!boss.mvRes
    role.visible = isMoving
    // The second argument means normal, not grey: the bar is greyed for the locked and the dead.
    setGrey(bar, isAlive)
    if (isMoving) {
      // Scale and rotation are set each time, defaults included, so nothing remains from a boss
      // with a stance of its own.
      Object.assign(role, { scaleX: movieScale, scaleY: movieScale, rotation, file: boss.mvRes })
      if (this.picture) this.picture.visible = false
      return
    }
    this.picture ??= this.newPicture(boss)
    this.picture.visible = true
    setGrey(this.picture, isAlive)
  }

  private newPicture(boss: Boss): Image {
    const { bottom = 0, horizontalCenter = 0, scale = 1 } = stances[boss.monsterIcon] ?? {}
    const picture = new Image(boss.iconRes(this.position))
    Object.assign(picture, { bottom, horizontalCenter, scaleX: scale, scaleY: scale })
    // Index 0 puts the picture behind the item's other children.
    return this.addChildAt(picture, 0)
  }
}

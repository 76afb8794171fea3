/*
 * Plays a scripted scene that passes from a cliff to a second picture and ends with a row of lines
 * over trembling figures. Steps that return a promise hold up the next one, the others let it
 * follow at once. Motions and movies go into disposeArr and end with the scene, while the one
 * running shake is kept in a field of its own. Positions are fitted to the screen in prepare,
 * before the first step.
 */
import { resources } from '../../../../engine/resource/resourceManager'
import { Ease } from '../../../../engine/time/ease'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { display } from '../../../../framework/runtime/display'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { playBgm, stopBgm } from '../../../core/audio/music'
import { stopStoryVoice } from '../../../core/audio/sounds'
import { NewbieStatEvent, SpotStatEvent } from '../../../core/report/statEvents'
import { design } from '../../../core/util/design'
import { disposeNull } from '../../../core/view/delays'
import type { TalkRole } from '../../../ui/guideTalk/guideTalkView'
import { addMovieTo } from '../../../ui/widgets/movies'
import { shake } from '../../../ui/widgets/shake'
import { blink } from '../../../ui/widgets/tweenEffects'
import { loadFight2Res } from '../fight/fightRes'
import { ended, StoryScene } from './storyScene'

const blinkMs = 200
/** They go on as long as anybody reads. */
const shakes = 3000
/** Of the first picture; its right end is the last that one sees of it. */
const shownWidth = 1700

/** On the cliff: six masters have surrounded one man. */
export class SecondStoryScene extends StoryScene {
  declare grp_bg_1: Group
  declare grp_bg_2: Group
  declare grp_role: Group
  declare ani: Group
  declare img_line_1: Image
  declare img_line_2: Image
  declare img_top: Image
  declare img_bottom: Image
  declare img_role: Image

  private shaking: Disposable | null = null

  protected readonly steps = [
    () => this.open(),
    () => this.walkPast(),
    this.say(6),
    () => this.draw(),
    () => this.shake([this.grp_bg_1]),
    this.say(7),
    () => this.passOn(),
    () => this.face(),
    () => this.threaten(),
    this.say(8, 13),
  ]

  constructor(talks: string[], roles: TalkRole[]) {
    super(talks, roles, 'FullJuqingSecondSkin', {
      spot: SpotStatEvent.cartoon1Skip,
      event: NewbieStatEvent.cartoon1Skip,
    })
  }

  protected prepare(): void {
    const { img_top, img_bottom, img_role, grp_bg_1, grp_bg_2, extraHeight } = this
    for (const part of [img_bottom, grp_bg_2]) part.y += extraHeight / 2
    // He grows with the screen, so that the masters below still hide where he ends.
    img_role.y += extraHeight - (img_role.height / 2) * (this.growth - 1)
    img_top.y -= extraHeight / 2
    // Half of what a wide screen shows in addition lies to the left, so the cliff begins that much
    // further left.
    grp_bg_1.horizontalCenter -= this.sides / 2
    loadFight2Res()
    this.playOne('juqing_second_1_mp3')
  }

  override onExit(): void {
    super.onExit()
    // shake does not put its timer into disposeArr, so it has to be ended here.
    this.shaking = disposeNull(this.shaking)
    resources.destroy('juqing2')
  }

  private open(): Promise<void> {
    // The movie is not waited for: the step is over after the fade of 300 ms.
    const movie = addMovieTo('open_fight_ske_json', this.ani)
    this.disposeArr.push(movie)
    movie.play('1', 0)
    return ended(this.fade(this.rect_1, 0, 300))
  }

  private walkPast(): Promise<void> {
    const { grp_bg_1: cliff } = this
    return ended(
      this.move(cliff)
        .to({ scaleX: 1, scaleY: 1 }, 2000)
        .to({ horizontalCenter: cliff.horizontalCenter - 450 }, 2000),
    )
  }

  /**
   * The line appears after 500 ms, the sound starts with it, and 800 ms more pass before the next
   * step.
   */
  private async draw(): Promise<void> {
    await this.delayFun(() => this.flash(this.img_line_1), 500)
    this.playOne('juqing_second_2_mp3')
    await this.delayFun(() => {}, 800)
  }

  private flash(line: Image): void {
    line.visible = true
    this.disposeArr.push(blink(line, blinkMs))
  }

  private passOn(): Promise<void> {
    const { grp_bg_1: cliff, grp_bg_2: mountains } = this
    this.img_line_1.visible = false
    // With a stage of 1000 and sides of 200 this is 1000 - (1700 - 100) = -600: the cliff moves
    // 600 to the left.
    const way = display.stageW - (shownWidth - this.sides / 2)
    // The wait of 1000 ms lasts as long as the slide below, so the mountains come up in the same
    // second in which the cliff fades.
    this.fade(mountains, 1, 1000, 1000)
    return ended(
      this.move(cliff)
        .to({ horizontalCenter: cliff.horizontalCenter + way }, 1000)
        .to({ alpha: 0 }, 1000),
    )
  }

  private async face(): Promise<void> {
    const { grp_bg_2, grp_role, img_role } = this
    stopStoryVoice()
    // Runs beside the growth of img_role, which the step waits for, with 500 ms more before the
    // second line flashes.
    this.move(grp_bg_2).to({ scaleX: 1, scaleY: 1 }, 1000)
    grp_role.visible = img_role.visible = true
    this.playOne('juqing_second_3_mp3')
    const scaleX = this.growth
    await ended(this.move(img_role).to({ scaleX, scaleY: scaleX }, 1000, Ease.quartOut).wait(500))
    this.flash(this.img_line_2)
  }

  /**
   * A screen 200 higher than a design of 1000 gives 1.2; one that is not higher gives 1. prepare
   * must use the same value as face: for an image 800 high it shifts by 200 - 400 * 0.2 = 120.
   */
  private get growth(): number {
    return 1 + this.extraHeight / design.height
  }

  private threaten(): void {
    playBgm('juqing_second_bgm_1_mp3')
    this.shake([this.grp_role], [this.img_role])
  }

  /**
   * The children are shaken and not the group, because passOn still moves the cliff as a whole. An
   * earlier shake is ended first, so that two never run at once.
   */
  private shake(groups: Group[], others: Image[] = []): void {
    this.shaking?.dispose()
    this.shaking = shake([...groups.flatMap(({ children }) => children), ...others], shakes)
  }

  /**
   * Goes at once, without a fade. The scene is removed before the event, so that it is no longer
   * open when the guide goes on.
   */
  protected onSkip(): void {
    this.endSound()
    stopBgm()
    UI.remove(this)
    put('guide_skip_fight')
  }
}

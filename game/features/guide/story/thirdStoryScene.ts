/*
 * Plays one part of the guide's story, in which pictures fade into one another, figures move and
 * talks come in between. `prepare` hides the three picture groups and starts the music, `steps`
 * holds the order of the show, and the private methods do the single steps, returning a promise
 * for the tween that ends last. Tweens that are not awaited run beside that one, so their times
 * are fitted to it. Leaving frees the scene's resources and then tells the end.
 */
import { resources } from '../../../../engine/resource/resourceManager'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import type { UIElement } from '../../../../engine/ui/uiElement'
import { playBgm, stopBgm } from '../../../core/audio/music'
import { playStoryVoice } from '../../../core/audio/sounds'
import type { TalkRole } from '../../../ui/guideTalk/guideTalkView'
import { blink } from '../../../ui/widgets/tweenEffects'
import { ended, loadAhead } from './storyScene'
import { TopStoryScene } from './topStoryScene'

/** After the fight: a blow that doesn't land, and help from below. */
export class ThirdStoryScene extends TopStoryScene {
  /**
   * Only declared, so that no field initialiser of this class can overwrite with undefined what
   * was assigned during `super()`.
   */
  declare grp_1: Group
  declare grp_2: Group
  declare grp_3: Group
  declare grp_3_2: Group
  declare bg_3: Image
  declare grp_role_1: UIElement
  declare grp_role_2: UIElement
  declare grp_role_3: UIElement
  declare img_role_4: UIElement
  declare img_role_5: UIElement
  declare img_shadow: UIElement
  declare img_line: Image
  declare role_army: Image
  declare grp_army: UIElement

  /**
   * `say` is called while the list is built, the arrow functions when their turn comes, so these
   * read positions as the earlier steps left them.
   */
  protected readonly steps = [
    () => this.open(),
    this.say(0),
    () => this.passOn(),
    () => this.strike(),
    this.say(1),
    () => this.comeNear(),
    () => this.lookDown(),
    () => ended(this.move(this.grp_3).to({ y: this.grp_3.y + 60 }, 1000)),
    this.say(2),
    () => this.help(),
    () => this.vanish(this.grp_3),
    () => ended(this.fade(this.rect_1, 1, 800)),
  ]

  constructor(talks: string[], roles: TalkRole[], done: () => void) {
    super(talks, roles, done, 'FullJuqingThirdSkin')
  }

  protected prepare(): void {
    this.grp_1.visible = this.grp_2.visible = this.grp_3.visible = false
    playBgm('juqing_third_bgm_1_mp3')
    this.grp_2.y += this.extraHeight / 2
    loadAhead('juqing4')
  }

  override onExit(): void {
    super.onExit()
    resources.destroy('juqing3')
    this.tellEnd()
  }

  private open(): Promise<void> {
    this.grp_1.visible = true
    return ended(this.fade(this.rect_1, 0, 300).wait(300))
  }

  private async vanish(group: Group, ms = 300): Promise<void> {
    await ended(this.fade(group, 0, ms))
    group.visible = false
  }

  private passOn(): Promise<void> {
    this.fade(this.grp_2, 1, 300)
    // Both fades take 300 ms, the default of `vanish`, so the new picture is complete when the old
    // one is hidden.
    return this.vanish(this.grp_1)
  }

  /** A figure leaps at the player; another one steps in its way. */
  private async strike(): Promise<void> {
    const { grp_role_1, grp_role_2, grp_role_3, img_role_4, img_role_5, img_shadow } = this
    playStoryVoice('juqing_third_1_mp3')
    const frames = [grp_role_1, grp_role_2, grp_role_3, img_role_4, img_role_5]
    // Shows one of the five frames and hides the other four. Counted from the start of the step
    // they change at 300, 600, 1200 and 1800 ms, and the step ends at 2300.
    const show = (frame: UIElement) => {
      for (const each of frames) each.visible = each === frame
    }
    show(grp_role_1)
    await this.delayFun(() => show(grp_role_2), 300)
    await this.delayFun(() => show(grp_role_3), 300)
    await this.delayFun(() => show(img_role_4), 600)
    this.fade(img_shadow, 1, 600)
    await this.delayFun(() => show(img_role_5), 600)
    await this.delayFun(() => {}, 500)
  }

  private comeNear(): Promise<void> {
    playStoryVoice('juqing_third_5_mp3')
    return ended(this.move(this.grp_2).to({ scaleX: 5, scaleY: 5 }, 1000))
  }

  private lookDown(): Promise<void> {
    const { grp_2, grp_3 } = this
    void this.vanish(grp_2, 500)
    // Waiting 250 ms and growing for 250 ends together with the fade of 500; the step then holds
    // the picture for 500 more.
    this.move(grp_3).wait(250).to({ scaleX: 1.2, scaleY: 1.2 }, 250)
    return ended(this.fade(grp_3, 1, 500).wait(500))
  }

  private async help(): Promise<void> {
    const { role_army: army, grp_army: place, img_line, grp_3, grp_3_2, bg_3 } = this
    army.alpha = army.scaleX = army.scaleY = 0
    army.visible = true
    void this.delayFun(() => playStoryVoice('juqing_third_6_mp3'), 200)
    this.move(army).wait(200).to({ alpha: 1 }, 100)
    this.move(army).wait(200).to({ x: place.x, y: place.y, scaleX: 1, scaleY: 1 }, 200)
    img_line.visible = true
    // Nothing in this step stops the blinking, so it is left to `disposeArr`.
    this.disposeArr.push(blink(img_line, 200))
    this.move(grp_3).to({ scaleX: 1.5, scaleY: 1.5 }, 500)
    this.move(grp_3_2).to({ x: grp_3_2.x + 10 }, 500)
    // The longest tween of the step: the others are over by 500 ms, and this one rests until 1000.
    await ended(
      this.move(bg_3)
        .to({ x: bg_3.x + 10 }, 500)
        .wait(500),
    )
  }

  protected override onSkip(): void {
    stopBgm()
    // The next scene will not be shown.
    resources.destroy('juqing4')
    super.onSkip()
  }
}

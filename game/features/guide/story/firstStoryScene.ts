/*
 * Plays a scripted scene in which a picture is shown in two halves, a companion appears and the
 * player is asked for a name. The steps run strictly one after the other, and the positions that
 * prepare stores tell later steps where to slide back to. A scene that plays to its end is removed
 * by the base class; a skipped one is first covered by rect_1, then removed, and then
 * guide_skip_fight is sent.
 */
import { resources } from '../../../../engine/resource/resourceManager'
import { Ease } from '../../../../engine/time/ease'
import { removeTweens } from '../../../../engine/time/tween'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { getConfig } from '../../../../framework/data/tables'
import { display } from '../../../../framework/runtime/display'
import { put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { checkRes } from '../../../core/activity/activityConfigs'
import { playBgm, stopBgm } from '../../../core/audio/music'
import { stopStoryVoice } from '../../../core/audio/sounds'
import { NewbieStatEvent, SpotStatEvent } from '../../../core/report/statEvents'
import { statEvent } from '../../../core/report/statReport'
import type { TalkRole } from '../../../ui/guideTalk/guideTalkView'
import type { CommonRoleComp } from '../../../ui/people/commonRoleComp'
import { loadFight2Res } from '../fight/fightRes'
import { NameBox } from '../small/nameBox'
import { ended, loadAhead, StoryScene, type StoryStep } from './storyScene'

const companion = 255
/** The skip button comes with the player's name: nobody goes on without one. */
const skipStat = { spot: SpotStatEvent.cartoon1Skip, event: NewbieStatEvent.cartoon1Skip }

/** By the brook: somebody is found there, and tells her name. */
export class FirstStoryScene extends StoryScene {
  declare grp_full: Group
  declare role: CommonRoleComp
  declare img_left: Image
  declare img_right: Image
  declare img_hand_1: Image

  private baseX = 0
  private baseBottom = 0

  protected readonly steps = [
    () => this.comeNear(),
    this.say(0),
    () => ended(this.move(this.grp_full).to({ x: this.farX }, 500)),
    this.say(1),
    () => this.meet(),
    this.talkTogether(2, 4),
    () => this.askForName(),
    () => ended(this.move(this.img_hand_1).to({ bottom: this.baseBottom }, 500)),
    this.talkTogether(4, 6),
    () => this.leave(),
  ]

  constructor(
    talks: string[],
    roles: TalkRole[],
    private readonly index: number,
  ) {
    super(talks, roles, 'FullJuqingFirstSkin', skipStat)
  }

  protected prepare(): void {
    loadAhead('juqing2')
    stopStoryVoice()
    playBgm('bgm_group_8_mp3')
    const { role, grp_full, img_left, img_right, img_hand_1 } = this
    role.setRoleData(getConfig('npc_json', companion)!)
    role.visible = img_hand_1.visible = this.rect_1.visible = this.btn_juqing_skip.visible = false
    // With a stage 1000 wide and a shrink of 0.8, sides is 1000 / 0.8 - 1000 = 250, so each
    // picture moves 125 outwards.
    img_right.x += this.sides / 2
    img_left.x -= this.sides / 2
    // What lies in the other half begins where the screen ends.
    grp_full.x += this.sides / 2
    // Taken after the shift above, so that meet brings the group back to its place on wide
    // screens, too.
    this.baseX = grp_full.x
    this.baseBottom = img_hand_1.bottom
  }

  override onExit(): void {
    super.onExit()
    resources.destroy('juqing1')
  }

  /** Where the other half of the picture shows. */
  private get farX(): number {
    // With a stage of 1000, no shrink, a group 3000 wide and baseX 100 this gives 1000 - 3000 -
    // 100 - 1000 = -3100.
    return display.stageW / this.shrink - this.grp_full.width - this.baseX - 1000
  }

  private comeNear(): Promise<void> {
    const { grp_full, img_left, img_right } = this
    const middle = grp_full.verticalCenter
    // Two motions run on the group at once, one for its height and one for its scale. The step
    // waits for the scale and its pause, 2500 ms, when the others are already over.
    this.move(grp_full)
      .to({ verticalCenter: middle - 200 }, 1000, Ease.quadOut)
      .to({ verticalCenter: middle - 150 }, 1000, Ease.quadOut)
    this.move(img_left).to({ x: img_left.x - 100 }, 2000)
    this.move(img_right).to({ x: img_right.x + 100 }, 2000)
    return ended(this.move(grp_full).to({ scaleX: 1.5, scaleY: 1.5 }, 2000).wait(500))
  }

  private meet(): Promise<void> {
    this.role.visible = true
    return ended(this.move(this.grp_full).to({ x: this.baseX }, 500))
  }

  /** Whoever speaks stands close before the picture: meanwhile she must not stand in it, too. */
  private talkTogether(from: number, to: number): StoryStep {
    const talk = this.say(from, to)
    return async () => {
      this.role.visible = false
      await talk()
      this.role.visible = true
    }
  }

  private async askForName(): Promise<void> {
    const { img_hand_1: hand } = this
    hand.visible = true
    // A larger bottom lifts the hand by 320; the step after the talk lets it down to baseBottom
    // again.
    await ended(this.move(hand).to({ bottom: this.baseBottom + 320 }, 500))
    // Without the table the player may still type a name, or keep the one he has.
    await checkRes('name_json').catch(console.warn)
    // The scene may have been closed while the table was loading: no box may open then.
    if (!this.isEnter) return
    await new Promise((done) => UI.openBox(new NameBox()).exit(done))
    // The skip button is still hidden, so this means that the game was left while the box was
    // open.
    if (this._isSkip) return
    statEvent({ type: this.index })
    this.btn_juqing_skip.visible = true
  }

  private leave(): Promise<void> {
    // The slide takes 1000 ms; the cover waits 600 and takes 400, so both end together.
    this.move(this.grp_full).to({ x: this.farX }, 1000)
    return ended(this.fade(this.rect_1, 1, 400, 600))
  }

  protected onSkip(): void {
    stopBgm()
    loadFight2Res()
    // A fade begun by leave would otherwise go on changing the same alpha.
    removeTweens(this.rect_1)
    this.fade(this.rect_1, 1, 2000).call(() => {
      resources.destroy('juqing2')
      UI.remove(this)
      put('guide_skip_fight')
    })
  }
}

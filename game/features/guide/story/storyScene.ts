import { resources } from '../../../../engine/resource/resourceManager'
import { type Tween, tween } from '../../../../engine/time/tween'
import type { Image } from '../../../../engine/ui/image'
import type { UIElement } from '../../../../engine/ui/uiElement'
import type { AudioPlayer } from '../../../../framework/audio/audioPlayer'
import { display } from '../../../../framework/runtime/display'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import { playSound, stopStoryVoice } from '../../../core/audio/sounds'
import type { NewbieStatEvent, SpotStatEvent } from '../../../core/report/statEvents'
import { spotStat, statEvent } from '../../../core/report/statReport'
import { stretchBackground } from '../../../core/util/backgrounds'
import { design, designScale } from '../../../core/util/design'
import { getSafeArea } from '../../../core/util/safeArea'
import { GuideTalkView, type TalkRole } from '../../../ui/guideTalk/guideTalkView'

export type StoryStep = () => unknown

export const ended = (motion: Tween) => new Promise<void>((done) => motion.call(() => done()))

/** Begins to load the pictures that a later scene shows. */
export const loadAhead = (group: string) => void resources.loadGroup(group).catch(console.warn)

/** Pictures that move, and lines that are said over them, one after the other. Everything that runs ends with it. */
export abstract class StoryScene extends UIComponent {
  /** Reaches behind the notch. */
  readonly __fullui = 1

  declare rect_1: Image
  declare btn_juqing_skip: Button

  /** Whoever opened it goes on by another way. */
  _isSkip = false

  protected abstract readonly steps: readonly StoryStep[]
  private talk: GuideTalkView | null = null
  private sound: AudioPlayer | undefined

  constructor(
    private readonly talks: string[],
    private readonly roles: TalkRole[],
    skin: string,
    private readonly statistic: {
      spot: ValueOf<typeof SpotStatEvent>
      event: ValueOf<typeof NewbieStatEvent>
    },
  ) {
    super()
    this.skinName = skin
  }

  protected abstract prepare(): void
  protected abstract onSkip(): void

  override onReady(): void {
    this.on('dispose_game', () => {
      this._isSkip = true
    })
    this.tap(this.btn_juqing_skip, this.skip, this)
    this.btn_juqing_skip.top += getSafeArea().top
    stretchBackground(this.rect_1)
    this.prepare()
    void this.play()
  }

  override onExit(): void {
    this.endTalk()
    stopStoryVoice()
    this.endSound()
  }

  private async play(): Promise<void> {
    for (const step of this.steps) {
      await step()
      if (this._isSkip) return
    }
    UI.remove(this)
  }

  private skip(): void {
    if (this._isSkip) return
    const { spot, event } = this.statistic
    spotStat({ type: spot })
    statEvent({ type: event })
    this.endTalk()
    this._isSkip = true
    this.onSkip()
  }

  // What steps are made of

  /** Some of the lines; they are over when the last one is. */
  protected say(from: number, to = from + 1): StoryStep {
    return () =>
      new Promise<void>((done) => {
        const talk = new GuideTalkView().setCallback(() => {
          this.endTalk()
          done()
        })
        this.talk = talk
        this.openTalk(talk, this.talks.slice(from, to), this.roles.slice(from, to))
      })
  }

  protected openTalk(talk: GuideTalkView, talks: string[], roles: TalkRole[]): void {
    UI.openBox(talk, talks, roles, true)
  }

  private endTalk(): void {
    const { talk } = this
    this.talk = null
    if (talk) UI.remove(talk)
  }

  protected move(target: object): Tween {
    const motion = tween(target)
    this.disposeArr.push({ dispose: () => motion.stop() })
    return motion
  }

  /** Something comes into sight, or goes. */
  protected fade(part: UIElement, alpha: 0 | 1, ms: number, wait = 0): Tween {
    part.visible = true
    part.alpha = 1 - alpha
    return this.move(part).wait(wait).to({ alpha }, ms)
  }

  /** One at a time. */
  protected playOne(sound: string): void {
    this.endSound()
    this.sound = playSound(sound)
  }

  protected endSound(): void {
    this.sound?.off()
    this.sound = undefined
  }

  /** How much the scene is made smaller, so that a low screen shows its whole height. */
  protected get shrink(): number {
    return designScale()
  }

  /** How much more such a screen shows at the sides, both together. */
  protected get sides(): number {
    return display.stageW / this.shrink - display.stageW
  }

  /** What a screen has above its height. */
  protected get extraHeight(): number {
    return Math.max(0, display.stageH - design.height)
  }
}

type ValueOf<T> = T[keyof T]

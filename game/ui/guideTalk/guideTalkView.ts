import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Image } from '../../../engine/ui/image'
import type { UIElement } from '../../../engine/ui/uiElement'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import type { Disposable } from '../../../framework/runtime/disposable'
import { setInterval } from '../../../framework/runtime/timers'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Label } from '../../../framework/ui/widgets/labels'
import { playStoryVoice, stopStoryVoice } from '../../core/audio/sounds'
import { getUserField } from '../../core/player/userField'
import { callLaterTwice, disposeNull } from '../../core/view/delays'
import { refreshImageSources } from '../items/refreshImageSources'
import type { CommonRoleComp } from '../people/commonRoleComp'
import type { RoleFigureData } from '../people/roleFigure'

/** Whose line it is. */
export interface TalkRole {
  /** The player, a figure that this record describes, nobody, or the number of a person or a monster. */
  t?: number
  isRight?: boolean
  /** The voice of lines that have none of their own. */
  music?: string
  name?: string
  skin?: number[]
  sex?: number
  group?: number
  position?: number
  /** For guides: over all other boxes. */
  topBox?: boolean
}

const player = -1
const described = -2
/** Beyond these numbers monsters may speak as well. */
const lastPerson = 2000

/** How long a line stands where nobody has to tap. */
const lineSeconds = 9
/** What the scene behind keeps for its own buttons. */
const sceneTop = 150

/** A short dialogue, line by line. Each tap brings the next one; whoever opened it takes it away at its end. */
export class GuideTalkView extends UIComponent {
  declare commonBg: Image
  declare rect1: UIElement
  declare lbl_talk: Label
  declare lbl_talk2: Label
  declare grp_npcName: UIElement
  declare lbl_npcName: Label
  declare role_left: CommonRoleComp
  declare role_right: CommonRoleComp
  declare lbl_time: Label

  private talks: readonly string[] = []
  private roles: readonly TalkRole[] = []
  private next = 0
  /** Who stands there already. */
  private standsLeft = described
  private standsRight = described
  private clock: Disposable | null = null
  private seconds = 0
  private isTimed = false
  private done: ((what: 'finish') => void) | null = null

  constructor() {
    super()
    this.skinName = 'CommonGuidetalkSkin'
    this.passThrough = true
  }

  setCallback(done: (what: 'finish') => void): this {
    this.done = done
    return this
  }

  /** `timed` is for stories: the scene shows behind the words, and they go on by themselves. */
  override onReady(talks: string[], roles: TalkRole[] = [], timed = false): void {
    this.talks = talks
    this.roles = roles
    this.isTimed = timed
    this.next = 0
    this.commonBg.visible = !timed
    this.rect1.top = timed ? sceneTop : 0
    this.tap(this, this.showNext, this)
    this.showNext()
  }

  override onExit(): void {
    this.clock = disposeNull(this.clock)
  }

  /** Whoever wants to skip the scene does not mean its next line. */
  protected override hitInside(x: number, y: number): DisplayObject | null {
    return this.isTimed && y < sceneTop ? null : super.hitInside(x, y)
  }

  private showNext(): void {
    this.clock = disposeNull(this.clock)
    const talk = this.talks[this.next]
    if (talk === undefined) {
      const { done } = this
      this.done = null
      done?.('finish')
      return
    }
    const role = this.roles[this.next++] ?? {}
    speak(talk, role)
    this.lbl_talk.text = this.lbl_talk2.text = tr(talk, { name: getUserField('uNa') })
    this.showSpeaker(role)
    this.disposeArr.push(callLaterTwice(() => refreshImageSources(this)))
    this.lbl_time.text = ''
    if (!this.isTimed) return
    this.seconds = lineSeconds
    this.clock = setInterval(this.tick, this, 1000)
    this.tick()
  }

  private tick(): void {
    if (this.seconds) this.lbl_time.text = tr('common@skip', { time: this.seconds-- })
    else this.showNext()
  }

  private showSpeaker(role: TalkRole): void {
    const { t = 0, isRight, name } = role
    const figure = figureOf(role)
    this.currentState = !figure ? 'aside' : t === player || isRight ? 'right' : 'left'
    this.grp_npcName.visible = this.currentState === 'left'
    if (!figure) return
    if (this.currentState === 'right') {
      if (this.standsRight !== t) show(this.role_right, figure)
      this.standsRight = t
      return
    }
    if (t === described || this.standsLeft !== t) show(this.role_left, figure)
    this.standsLeft = t
    this.lbl_npcName.text = name ?? figure.name ?? ''
  }
}

/** Its own voice, or else that of who says it. */
function speak(talk: string, { music }: TalkRole): void {
  stopStoryVoice()
  if (!playStoryVoice(`${talk.slice(talk.indexOf('@') + 1)}_mp3`) && music) playStoryVoice(`${music}_mp3`)
}

type Figure = RoleFigureData & { name?: string }

function figureOf({ t, skin, sex, group, position }: TalkRole): Figure | null {
  if (!t) return null
  if (t === described) return { skin, sex, group, position }
  if (t === player) {
    const { skin, sex, group, pos: position } = getUserField()
    return { skin, sex, group, position }
  }
  return (t > lastPerson && getConfig('monster_json', t)) || getConfig('npc_json', t)
}

/** Nothing of who stood there before may stay. */
function show(view: CommonRoleComp, figure: Figure): void {
  view.clearRoleData()
  view.setRoleData(figure, 'full')
}

import type { DisplayContainer } from '../../../engine/display/displayContainer'
import type { Label } from '../../../engine/text/label'
import { removeTweens } from '../../../engine/time/tween'
import type { Disposable } from '../../../framework/runtime/disposable'
import { setInterval } from '../../../framework/runtime/timers'
import type { Component } from '../../../framework/ui/component'
import { getSessionValue } from '../../core/session/sessionValues'
import { reparentKeepPosition } from '../../core/util/display'
import { randomItem } from '../../core/util/lists'
import { disposeNull } from '../../core/view/delays'
import { setHtmlText } from '../../core/view/richText'
import { popIn } from '../widgets/tweenEffects'

export type Bubble = Component & { lbl_talk: Label }

export interface TalkOptions {
  /** Say something again and again. */
  loop?: boolean
  /** Milliseconds of silence, and of speech. */
  every?: number
  shown?: number
  /** Where the words lie in place of the speaker's own view, so that nothing covers them. */
  parent?: DisplayContainer | null
}

const SILENCE = 5000
const SPEECH = 3000
const POP_MS = 300

const edges = ['left', 'right', 'top', 'bottom', 'horizontalCenter', 'verticalCenter'] as const

/** Lets somebody say things in a bubble. */
export class Talk implements Disposable {
  private words: string | readonly string[] = ''
  private parent: DisplayContainer | null = null
  private timer: Disposable | null = null
  /** Puts the bubble back to where the layout has it. */
  private goHome: (() => void) | null = null

  constructor(
    private readonly speaker: DisplayContainer,
    /** On the side that the speaker looks to. */
    private readonly bubble: () => Bubble | undefined,
    private readonly width: () => number,
  ) {}

  /** Further words wait for their turn. Without words nothing more is said. */
  say(words: string | readonly string[] | null | undefined, options: TalkOptions = {}): void {
    const { loop = true, every = SILENCE, shown = SPEECH, parent = null } = options
    if (!words?.length) {
      this.timer = disposeNull(this.timer)
      return
    }
    this.words = words
    this.parent = parent
    const speak = () => this.speak(shown)
    if (loop && this.timer) return
    if (loop) this.timer = setInterval(speak, null, every + shown)
    speak()
  }

  dispose(): void {
    this.timer = disposeNull(this.timer)
    const bubble = this.bubble()
    if (!bubble) return
    removeTweens(bubble)
    this.hide(bubble)
  }

  private speak(shown: number): void {
    const bubble = this.bubble()
    if (!bubble || getSessionValue('isSceneTalkForbidden')) return
    const { words, parent, speaker } = this
    const text = typeof words === 'string' ? words : randomItem(words)
    bubble.visible = true
    bubble.lbl_talk.maxWidth = this.width()
    setHtmlText(bubble.lbl_talk, text)
    if (parent) this.moveTo(parent, bubble)
    // Who is turned round still speaks legibly.
    popIn(bubble, POP_MS, 1 / (parent ?? speaker).scaleX)
      .wait(shown)
      .call(() => this.hide(bubble))
  }

  private hide(bubble: Bubble): void {
    bubble.visible = false
    this.goHome?.()
    this.goHome = null
  }

  private moveTo(parent: DisplayContainer, bubble: Bubble): void {
    this.goHome?.()
    const { parent: home, x, y } = bubble
    if (!home) return
    const places = edges.map((edge) => [edge, bubble[edge]] as const)
    const index = home.getChildIndex(bubble)
    reparentKeepPosition(bubble, parent)
    for (const edge of edges) bubble[edge] = Number.NaN
    this.goHome = () => {
      home.addChildAt(bubble, Math.min(index, home.numChildren))
      Object.assign(bubble, { x, y }, Object.fromEntries(places))
    }
  }
}

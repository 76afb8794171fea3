import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Label } from '../../../../engine/text/label'
import { now } from '../../../../engine/time/clock'
import { tr } from '../../../../framework/data/locale'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { setTimeout } from '../../../../framework/runtime/timers'
import { disposeNull } from '../../../core/view/delays'

const BEFORE_FIRST = 15_000
const SPEECH = 5000
const SILENCE = 30_000
/** While they wait, cooks say the first two lines by turns. */
const FED = 3

interface Saying {
  line: number
  begun: number
}

/** What cooks say to whoever watches them. Each of them goes on where she was when the player comes back to her pot. */
export class CookTalk implements Disposable {
  private readonly sayings = new Map<number, Saying>()
  private readonly firstAt = now() + BEFORE_FIRST
  private timer: Disposable | null = null

  constructor(
    private readonly bubble: DisplayObject,
    private readonly label: Label,
  ) {}

  /** Nobody watches anybody. */
  dispose(): void {
    this.timer = disposeNull(this.timer)
    this.bubble.visible = false
  }

  /** The fire was fed. */
  cheer(cook: number): void {
    this.sayings.set(cook, { line: FED, begun: now() })
  }

  watch(cook: number): void {
    this.dispose()
    const saying = this.sayingOf(cook)
    if (!saying) {
      this.later(cook, this.firstAt)
      return
    }
    const { line, begun } = saying
    const isSpeaking = now() < begun + SPEECH
    this.bubble.visible = isSpeaking
    if (isSpeaking) this.label.text = tr(`cook@npcTalk${line}`)
    this.later(cook, begun + SPEECH + (isSpeaking ? 0 : SILENCE))
  }

  private sayingOf(cook: number): Saying | undefined {
    const last = this.sayings.get(cook)
    if (last ? now() < last.begun + SPEECH + SILENCE : now() < this.firstAt) return last
    const next = { line: last?.line === 1 ? 2 : last?.line === FED ? 2 : 1, begun: now() }
    this.sayings.set(cook, next)
    return next
  }

  private later(cook: number, at: number): void {
    this.timer = setTimeout(() => this.watch(cook), null, Math.max(1, at - now()))
  }
}

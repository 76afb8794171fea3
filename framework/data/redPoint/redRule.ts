import { everyone, together } from '../../../engine/events/failures'
import { RedPointManager } from './redPointManager'

type Callback = () => unknown

/** A named source of one flag, which badges show. Callbacks take nothing; they read `visible`. */
export interface RedRule {
  readonly name: string
  readonly visible: boolean
  addCallback(callback: Callback, context?: unknown): void
  removeCallback(callback: Callback, context?: unknown): void
  /** Cleared with every entry into the game, so that the next report reaches all badges. */
  __inited__?: boolean
  init?(): void
}

/** Whoever follows a rule or a group, in the order of adding. */
class Followers {
  private list: readonly { callback: Callback; context: unknown }[] = []

  add(callback: Callback, context: unknown): void {
    this.list = [...this.list, { callback, context }]
  }

  has(callback: Callback, context: unknown): boolean {
    return this.list.some((each) => each.callback === callback && each.context === context)
  }

  remove(callback: Callback, context: unknown): void {
    this.list = this.list.filter((each) => each.callback !== callback || each.context !== context)
  }

  call(): void {
    everyone(this.list, ({ callback, context }) => callback.call(context))
  }
}

/**
 * Costs nothing until the first badge or group follows it. `init` also runs at every entry into the game: whoever
 * overrides it subscribes only once.
 */
export class RedBaseRule implements RedRule {
  /** Off until the first report. */
  visible!: boolean
  __inited__ = false
  private started = false
  private readonly followers = new Followers()

  constructor(readonly name: string) {}

  addCallback(callback: Callback, context: unknown = null): void {
    const starts = !this.started
    this.started = true
    together(
      () => starts && this.init(),
      () => {
        if (this.followers.has(callback, context)) return
        this.followers.add(callback, context)
        callback.call(context)
      },
    )
  }

  removeCallback(callback: Callback, context: unknown = null): void {
    this.followers.remove(callback, context)
  }

  hasCallback(callback: Callback, context: unknown = null): boolean {
    return this.followers.has(callback, context)
  }

  updateVisible(value: boolean | number): void {
    const visible = !!value
    if (this.__inited__ && visible === !!this.visible) return
    this.__inited__ = true
    this.visible = visible
    this.doCallback()
  }

  doCallback(): void {
    this.followers.call()
  }

  init(): void {
    this.updateState()
  }

  updateState(..._args: any[]): void {}
}

/** Visible when any of its members is. */
export class RedPointGroup implements RedRule {
  visible = false
  protected members: RedRule[] = []
  private readonly memberNames: string[]
  private started = false
  private readonly followers = new Followers()

  constructor(
    readonly name: string,
    ...memberNames: string[]
  ) {
    this.memberNames = memberNames
  }

  addCallback(callback: Callback, context: unknown = null): void {
    together(
      () => this.started || this.start(),
      () => {
        this.followers.add(callback, context)
        callback.call(context)
      },
    )
  }

  removeCallback(callback: Callback, context: unknown = null): void {
    this.followers.remove(callback, context)
  }

  updateValue(): void {
    this.visible = this.members.some((rule) => rule.visible)
    this.followers.call()
  }

  /** Runs once, before the members are looked up: the place to register those made on demand. */
  protected onInit(): void {}

  private start(): void {
    this.started = true
    together(
      () => this.onInit(),
      () => {
        const named = this.memberNames.map(RedPointManager.getRule).filter((rule) => rule !== null)
        this.members.unshift(...named)
        everyone(named, (rule) => rule.addCallback(this.updateValue, this))
      },
    )
  }
}

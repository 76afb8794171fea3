import { PropertyEvent } from '../events/event'
import { EventDispatcher } from '../events/eventDispatcher'
import { batchChanges, propertyChanged, tellField, unwatchField, watchField } from './propertyChange'

export { batchChanges }

const forgotten = new FinalizationRegistry<() => void>((forget) => forget())

/**
 * Records outlive whoever shows them: tabs that are written down once would hold every view that has ever had them. The
 * notice works as long as somebody else holds `changed`, and takes itself off the record then.
 */
function weakNotice(record: object, property: string, changed: () => void): () => void {
  const [held, shown] = [new WeakRef(changed), new WeakRef(record)]
  const notice = () => held.deref()?.()
  const forget = () => {
    const left = shown.deref()
    if (left) unwatchField(left, property, notice)
  }
  forgotten.register(changed, forget, changed)
  return notice
}

/** One property of one object on the way to the bound value. */
class Step {
  private host: object | null = null
  private notice: () => void

  /** The first object holds the whole chain, and with it the steps behind. */
  constructor(
    private readonly property: string,
    private readonly changed: () => void,
    private readonly isFirst: boolean,
  ) {
    this.notice = changed
  }

  attach(host: unknown): void {
    if (host === this.host) return
    this.detach()
    if (typeof host !== 'object' || host === null) return
    this.host = host
    if (host instanceof EventDispatcher)
      host.addEventListener(PropertyEvent.PROPERTY_CHANGE, this.heard, this)
    else if (!this.isFirst) this.notice = weakNotice(host, this.property, this.changed)
    watchField(host, this.property, this.notice)
  }

  detach(): void {
    const { host } = this
    if (!host) return
    this.host = null
    if (host instanceof EventDispatcher)
      host.removeEventListener(PropertyEvent.PROPERTY_CHANGE, this.heard, this)
    unwatchField(host, this.property, this.notice)
    if (this.notice !== this.changed) forgotten.unregister(this.changed)
    this.notice = this.changed
  }

  get value(): unknown {
    return this.host ? (this.host as any)[this.property] : undefined
  }

  private heard(event: PropertyEvent): void {
    if (event.property === this.property) this.changed()
  }
}

/** Follows a chain of properties. A replaced object anywhere on it re-attaches the rest. */
export class Watcher {
  private readonly steps: Step[]

  constructor(
    host: unknown,
    chain: string[],
    private readonly notify: (value: any) => void,
  ) {
    this.steps = chain.map((property, i) => new Step(property, () => this.stepChanged(i), !i))
    this.attachFrom(0, host)
  }

  /** Null while a step is missing. */
  get value(): any {
    return this.steps[this.steps.length - 1]?.value ?? null
  }

  unwatch(): void {
    for (const step of this.steps) step.detach()
  }

  /** Follows the same chain from another object. */
  reset(host: unknown): void {
    this.attachFrom(0, host)
    this.notify(this.value)
  }

  private stepChanged(index: number): void {
    this.attachFrom(index + 1, this.steps[index].value)
    this.notify(this.value)
  }

  private attachFrom(index: number, host: unknown): void {
    for (let i = index; i < this.steps.length; i++) {
      this.steps[i].attach(host)
      host = this.steps[i].value
    }
  }
}

/** Several watchers under one handle. */
class WatcherGroup extends Watcher {
  constructor(private readonly members: Watcher[]) {
    super(null, [], () => {})
  }
  override unwatch(): void {
    for (const member of this.members) member.unwatch()
  }
  override reset(host: unknown): void {
    for (const member of this.members) member.reset(host)
  }
}

/**
 * Bindings go through plain records as well as engine objects. A watched property of a plain record becomes an
 * accessor pair that stays own and enumerable; only real changes are reported there, while an explicit property-change
 * event always counts as one. All of it is synchronous.
 */
export const Binding = {
  /** Copies the value now and on every change. */
  bindProperty(host: unknown, chain: string[], target: any, property: string): Watcher {
    const assign = (value: unknown) => {
      target[property] = value
    }
    const watcher = new Watcher(host, chain, assign)
    assign(watcher.value)
    return watcher
  },

  /** Not called at installation. */
  bindHandler(host: unknown, chain: string[], fn: (value: any) => void, ctx?: unknown): Watcher {
    return new Watcher(host, chain, (value) => fn.call(ctx, value))
  },

  /** Texts at the positions in `chainIndex` are property chains, the others literal; one chain alone gives the raw value. */
  bindTemplates(
    host: unknown,
    templates: string[],
    chainIndex: number[],
    target: any,
    property: string,
  ): Watcher {
    if (templates.length === 1 && chainIndex.length === 1)
      return Binding.bindProperty(host, templates[0].split('.'), target, property)
    const parts = new Map<number, Watcher>()
    const assign = () => {
      target[property] = templates
        .map((text, i) => (parts.has(i) ? (parts.get(i)!.value ?? '') : text))
        .join('')
    }
    for (const i of chainIndex) parts.set(i, new Watcher(host, templates[i].split('.'), assign))
    assign()
    return new WatcherGroup([...parts.values()])
  },
}

/** Raises the property-change event on an engine object, or tells the watchers of a plain record. */
export function dispatchPropertyChange(target: object, property: string): void {
  if (target instanceof EventDispatcher) propertyChanged(target, property)
  else tellField(target, property)
}

import { getTypeId } from './typeId'

type Class<T> = new (...args: any[]) => T

/** Used objects of one class, kept for the next taker. Whoever takes one gets it through `init`. */
export class Pool<T extends object = any> {
  /** By class and prefix; the debug console lists them. */
  static readonly _pool_inst = new Map<string, Pool>()

  readonly _total: T[] = []
  readonly _used = new Set<T>()
  readonly _left = new Set<T>()

  constructor(readonly type: Class<T>) {}

  static getPool<T extends object>(type: Class<T>, prefix = ''): Pool<T> {
    const key = `${prefix}_${getTypeId(type)}`
    let found = Pool._pool_inst.get(key)
    if (!found) Pool._pool_inst.set(key, (found = new Pool(type)))
    return found
  }

  get(...args: unknown[]): T {
    if (!this._left.size) this.make()
    const [object] = this._left
    this._left.delete(object)
    init(object, args)
    this._used.add(object)
    return object
  }

  /** Makes one ahead of time. */
  create(...args: unknown[]): T {
    const object = this.make()
    init(object, args)
    return object
  }

  recycle(object: T): void {
    this._used.delete(object)
    this._left.add(object)
  }

  forceRecycle(visit: (object: T) => unknown = (object) => object): void {
    for (const object of this.used()) {
      visit(object)
      this.recycle(object)
    }
  }

  /** Lets go of those that wait for a taker. */
  clear(): void {
    this._left.clear()
    this._total.splice(0, this._total.length, ...this._used)
  }

  used(): T[] {
    return [...this._used]
  }

  private make(): T {
    const object = new this.type()
    this._total.push(object)
    this._left.add(object)
    return object
  }
}

function init(object: { init?: unknown }, args: unknown[]): void {
  if (typeof object.init === 'function') object.init(...args)
}

export const pool = Pool.getPool

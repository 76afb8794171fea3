import { EventDispatcher } from '../../../engine/events/eventDispatcher'
import { objects } from '../../runtime/objects'

/** One record of the server joined with its row of a config table, and the game logic of that kind of thing. */
export class BaseModel<P = any, C = any> extends EventDispatcher {
  private record: P | null = null
  private row: C | null = null

  /** The config row. */
  get c(): C {
    return this.row as C
  }
  set c(value: C) {
    this.row = value
    this.onInitConfig()
  }

  /** The very record that the cache holds; null while the player has none. */
  get p(): P {
    return this.record as P
  }
  set p(value: P | null) {
    this.record = value
    this.onInitProxy()
  }

  /** From the record, else from the config row. Indexes read models only through this. */
  getValue(path: string, def: any = null): any {
    return objects.getValue(this.p, path) ?? objects.getValue(this.c, path, def)
  }

  protected onInitConfig(): void {}
  protected onInitProxy(): void {}
  /** The model's store goes; release what the model holds. */
  dispose(): void {}
}

/** Data of a `BaseSubModel`, exchangeable while the model stays. */
export class SubModelCore<P = any, C = any> extends EventDispatcher {
  c: C | null = null
  p: P | null = null
  host: BaseSubModel | null = null

  getProperty(_name: string, ..._args: unknown[]): any {
    return 0
  }
  update(): void {}
}

/** A model whose data lives in its core, which can be exchanged. */
export class BaseSubModel<P = any, C = any> extends BaseModel<P, C> {
  private current: SubModelCore<P, C> | null = null

  get core(): SubModelCore<P, C> {
    if (!this.current) this.core = new SubModelCore()
    return this.current!
  }
  set core(core: SubModelCore<P, C>) {
    if (this.current) {
      core.p = this.current.p
      core.c = this.current.c
    }
    this.current = core
    core.host = this
  }

  override get c(): C {
    return this.core.c as C
  }
  override set c(value: C) {
    this.core.c = value
    this.onInitConfig()
  }

  override get p(): P {
    return this.core.p as P
  }
  override set p(value: P | null) {
    this.core.p = value
    this.onInitProxy()
  }
}

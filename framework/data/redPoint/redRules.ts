/*
 * Supplies rules that turn model events, cached blocks or a single event into one flag. Their
 * `init` works out the state at every entry into the game, but subscribes only the first time.
 * Whatever a source tells ends in `updateVisible`, which passes on changes and drops repeats.
 */
import { Binding } from '../../../engine/ui/binding'
import { on } from '../../runtime/events'
import { cache } from '../cache'
import type { BaseModel } from '../models/baseModel'
import { DataCenter } from '../models/dataCenter'
import { type ConfigId, DataUtils, type ModelClass } from '../models/modelInfo'
import { NotificationKey } from '../models/notificationKey'
import { RedBaseRule } from './redRule'

export enum ModelEventType {
  ADD = 0,
  DEL = 1,
  INIT = 2,
  UPDATE = 3,
}

/** Follows the models of one class that come, go or change their number. */
export class RedBasePropRule<T extends BaseModel = BaseModel> extends RedBaseRule {
  /**
   * Kept apart from `__inited__`, which is cleared at every entry and would let the handlers be
   * added again.
   */
  private following = false

  constructor(
    name: string,
    private readonly modelType: ModelClass<T>,
  ) {
    super(name)
  }

  getModelType(): ModelClass<T> {
    return this.modelType
  }

  override init(): void {
    super.init()
    if (this.following) return
    this.following = true
    on(NotificationKey.ADD_MODEL(this.modelType), this.addProp, this)
    on(NotificationKey.DELETE_MODEL(this.modelType), this.delProp, this)
    // Carries one model, where the two events above carry a list.
    on(NotificationKey.UPDATE_MODEL(this.modelType, 'num'), this.updateProp, this)
  }

  protected addProp(_models: T[]): void {}
  protected delProp(_models: T[]): void {}
  protected updateProp(_model: T): void {}
}

/** A function decides and reports by the rule's `updateVisible`. */
export class RedFunPropRule<T extends BaseModel = BaseModel> extends RedBasePropRule<T> {
  /**
   * The result of `decide` is ignored; it has to call `updateVisible` on the rule it is given.
   */
  constructor(
    name: string,
    modelType: ModelClass<T>,
    private readonly decide: (models: T[], event: ModelEventType, rule: RedFunPropRule<T>) => unknown,
  ) {
    super(name, modelType)
  }

  override updateState(): void {
    // No models come with INIT, so the function must look them up itself.
    this.decide([], ModelEventType.INIT, this)
  }

  protected override addProp(models: T[]): void {
    this.decide(models, ModelEventType.ADD, this)
  }

  protected override delProp(models: T[]): void {
    this.decide(models, ModelEventType.DEL, this)
  }

  protected override updateProp(model: T): void {
    this.decide([model], ModelEventType.UPDATE, this)
  }
}

/** Visible while the player has the thing with that config id. */
export class RedPropRule<T extends BaseModel = BaseModel> extends RedBasePropRule<T> {
  constructor(
    name: string,
    private readonly idSource: () => ConfigId,
    modelType: ModelClass<T>,
  ) {
    super(name, modelType)
  }

  override init(): void {
    // Reports false first, as `updateState` gets no model there. At a later entry, badges of a
    // visible rule therefore see false and then true.
    super.init()
    this.updateState(this.watched())
  }

  override updateState(model?: (T & { num?: number }) | null): void {
    // A model without a `num` counts as owned as soon as it exists; a `num` of 0 hides the badge.
    this.updateVisible(!!model && (model.num === undefined || model.num > 0))
  }

  protected override addProp(models: T[]): void {
    const model = this.watched()
    // Compares config rows, since several models may share one. The state is then read from the
    // watched model, not from the one that changed.
    if (model && models.some((each) => each.c === model.c)) this.updateState(model)
  }

  protected override delProp(models: T[]): void {
    // Works because the store has already set the record's `num` to 0 when it tells of a removal.
    this.addProp(models)
  }

  protected override updateProp(model: T): void {
    this.addProp([model])
  }

  /**
   * Asks for the id each time, so it may change between events. The prefix leads to the index by
   * config row even where record and row use one field name; that index makes a missing model, so
   * a thing not owned is found too.
   */
  private watched(): T | null {
    const type = this.getModelType()
    const { configKey } = DataUtils.formatAliasKey(type.info.confKey)
    return DataCenter.get(type, `forceConfKey_${configKey}`, this.idSource())
  }
}

/** Visible while the list of a cached block is not empty, or meets a condition. */
export class RedProxyListRule extends RedBaseRule {
  private following = false

  constructor(
    name: string,
    private readonly cacheKey: string,
    private readonly condition: (list: any[]) => boolean = (list) => !!list?.length,
  ) {
    super(name)
  }

  override init(): void {
    // Without the block, the flag is set past `updateVisible`. The rule stays unmarked, and the
    // first stored list is reported even if it gives false.
    if (cache.has(this.cacheKey)) this.updateState()
    else this.visible = false
    if (this.following) return
    this.following = true
    cache.onCache(this.cacheKey, this.updateState, this)
    cache.onChange(this.cacheKey, this.updateState, this)
  }

  override updateState(): void {
    // The list is undefined if the block has none, which a condition passed in must bear.
    this.updateVisible(this.condition(cache.get(this.cacheKey, 'l')))
  }
}

/** Visible while values of a cached block meet a condition. */
export class RedProxyPropertyRule extends RedBaseRule {
  private readonly paths: string[]
  private watchers: { unwatch(): void }[] = []
  private following = false

  constructor(
    name: string,
    private readonly cacheKey: string,
    paths: string | string[],
    private readonly condition: (...values: any[]) => boolean,
  ) {
    super(name)
    this.paths = [paths].flat()
  }

  override init(): void {
    if (cache.has(this.cacheKey)) this.watch()
    // A block stored anew is another object, which the old watchers do not see.
    if (!this.following) cache.onCache(this.cacheKey, this.watch, this)
    this.following = true
  }

  override updateState(): void {
    // The values arrive in the order of the paths: "i.lv" and "vip" become the first and second
    // argument.
    this.updateVisible(this.condition(...this.paths.map((path) => cache.get(this.cacheKey, path))))
  }

  private watch(): void {
    // This also runs at each entry with the block unchanged; without the release, every value
    // would then be watched twice.
    for (const watcher of this.watchers) watcher.unwatch()
    const block = cache.get(this.cacheKey)
    this.watchers = this.paths.map((path) =>
      Binding.bindHandler(block, path.split('.'), () => this.updateState()),
    )
    // The new block may already hold other values, which no watcher would tell.
    this.updateState()
  }
}

/** Visible until an event is put for the first time in this run. */
export class RedVisitRule extends RedBaseRule {
  /**
   * Outlives the cleared mark, so `init` reports false at later entries.
   */
  private visited = false
  private following = false

  constructor(
    name: string,
    private readonly event: string,
  ) {
    super(name)
  }

  override init(): void {
    this.updateVisible(!this.visited)
    if (!this.following) on(this.event, this.visit, this)
    this.following = true
  }

  private visit(): void {
    this.visited = true
    this.updateVisible(false)
  }
}

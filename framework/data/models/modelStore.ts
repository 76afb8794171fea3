import { everyone, guard, together } from '../../../engine/events/failures'
import { callLater } from '../../../engine/time/frame'
import { type Disposable, dispose } from '../../runtime/disposable'
import { put } from '../../runtime/events'
import { objects, types } from '../../runtime/objects'
import { cache } from '../cache'
import { type BaseModel, BaseSubModel } from './baseModel'
import { ConfigDataStore, DataStore, MainDataStore } from './modelIndex'
import { type ConfigId, DataUtils, type ModelClass, type ModelInfo } from './modelInfo'
import { NotificationKey } from './notificationKey'

/** A key of a change to the list, cut at its "_": which records it means, if it names them by the right field. */
function recordValue(key: string, autoKey: string): string | null {
  const [, field, value] = key.split('_')
  return field === autoKey && value !== undefined ? value.replace('@', '') : null
}

/** All models of one class, kept in step with the cached list of their records. */
export class Data<T extends BaseModel = BaseModel> {
  readonly info: ModelInfo
  readonly main: MainDataStore<T>
  private readonly proxyKey: string
  private readonly config: ConfigDataStore<T>
  private readonly indexes: Map<string, DataStore<T>>
  private readonly made = new Set<T>()
  private subscriptions: Disposable[]

  constructor(private readonly type: ModelClass<T>) {
    const { info } = type
    info.type = type
    this.info = info
    const { proxyKey, configKey } = DataUtils.formatAliasKey(info.confKey)
    this.proxyKey = proxyKey
    this.main = new MainDataStore(info.autoKey)
    this.config = new ConfigDataStore(configKey, (id) => this.makeForRow(id))
    this.indexes = new Map(info.otherKeys.map((field) => [field, new DataStore<T>(field)]))
    this.indexes.set(configKey, this.config)
    this.subscriptions = [
      // Removals are told while the records are still there, additions once they are.
      cache.onBeforeChange(info.moddo, this.beforeChange, this),
      cache.onChange(info.moddo, this.afterChange, this),
      cache.onCache(info.moddo, this.rebuild, this),
    ]
  }

  /** Takes the records that are cached already; the registry knows the store by now, since models look each other up. */
  fill(): void {
    if (cache.has(this.info.moddo)) this.rebuild()
  }

  /** The index that answers for a field; "forceConfKey_" reaches the config rows where both fields have one name. */
  index(field: string): DataStore<T> | undefined {
    if (field === this.info.autoKey) return this.main
    return this.indexes.get(field) ?? this.indexes.get(field.replace(/^forceConfKey_/, ''))
  }

  dispose(): void {
    this.subscriptions = dispose(this.subscriptions)
    const models = [...this.made]
    this.made.clear()
    everyone(models, (model) => model.dispose())
  }

  private rebuild(): void {
    const before = [...this.main.list]
    this.main.removeAll()
    const records = cache.get(this.info.moddo, this.info.listKey)
    const kept = new Set(Array.isArray(records) ? this.addRecords(records) : [])
    everyone(before, (model) => kept.has(model) || this.unbind(model))
  }

  private addRecords(records: unknown[]): T[] {
    return records.filter(types.isObject).map((record) => {
      const model = this.modelFor(record)
      // One that fails in something of its own still stands for its record.
      guard(() => {
        model.p = record
      })
      for (const index of [this.main, ...this.indexes.values()]) guard(() => index.add(model))
      return model
    })
  }

  private modelFor(record: object): T {
    const id = objects.getValue<ConfigId>(record, this.proxyKey)
    const model = !id ? null : this.info.isMultiple ? this.config.create(id) : this.config.first(id)
    return model ?? this.make()
  }

  private makeForRow(id: ConfigId): T | null {
    const row = this.info.factory(id)
    if (!row) return null
    const model = this.make()
    const { subCoreFactory } = this.info
    if (subCoreFactory && model instanceof BaseSubModel) model.core = subCoreFactory(id)
    guard(() => {
      model.c = row
    })
    return model
  }

  private make(): T {
    const model = new this.type()
    this.made.add(model)
    return model
  }

  private beforeChange(delta: any): void {
    const deleted = objects.keys(delta?.[this.info.listKey]).flatMap((key) => {
      const value = key.includes('@d') ? recordValue(key, this.info.autoKey) : null
      return value === null ? [] : this.main.get([value])
    })
    if (this.isReplaced(delta)) deleted.push(...this.leaving(delta))
    together(
      () => everyone(deleted, (model) => this.delete(model)),
      () => this.announce(NotificationKey.DELETE_MODEL(this.type), deleted),
    )
  }

  private afterChange(delta: any): void {
    if (this.isReplaced(delta)) {
      this.takeReplaced()
      return
    }
    const changes = delta?.[this.info.listKey]
    const added: T[] = []
    together(
      () =>
        everyone(objects.keys(changes), (key) => {
          if (key === '@a' && Array.isArray(changes[key])) added.push(...this.addRecords(changes[key]))
          else if (key.includes('@f')) this.updateRecord(key, changes[key])
        }),
      () => this.announce(NotificationKey.ADD_MODEL(this.type), added),
    )
  }

  /** After a broken connection the server may set the whole list, whatever of it had arrived. */
  private isReplaced(delta: any): boolean {
    return !!delta && Object.hasOwn(delta, `@s.${this.info.listKey}`)
  }

  /** The models that lose their record to a list set as a whole. */
  private leaving(delta: any): T[] {
    const { autoKey, isMultiple, listKey } = this.info
    const coming = new Set([delta[`@s.${listKey}`]].flat().map((record) => String(record?.[autoKey])))
    return this.main.list.filter(({ p }) => isMultiple || !coming.has(String(p?.[autoKey])))
  }

  private takeReplaced(): void {
    const before = new Set(this.main.list)
    const added = () => this.main.list.filter((model) => !before.has(model))
    together(
      () => this.rebuild(),
      () => this.announce(NotificationKey.ADD_MODEL(this.type), added()),
      () => everyone([...before], (model) => put(NotificationKey.UPDATE_NUM(this.type), model)),
    )
  }

  private updateRecord(key: string, change: object): void {
    const value = recordValue(key, this.info.autoKey)
    if (value === null) return
    const models = this.main.get([value])
    if (!models.length) return
    everyone(objects.keys(change), (name) => {
      if (!name.includes('@s')) return
      const field = name.split('.')[1]
      together(
        () => everyone(models, (model) => this.indexes.get(field)?.add(model)),
        () => put(NotificationKey.UPDATE_MODEL(this.type, field), models[0]),
        () => field === 'num' && put(NotificationKey.UPDATE_NUM(this.type), models[0]),
      )
    })
  }

  private announce(event: string, models: T[]): void {
    if (!models.length) return
    together(
      () => put(event, models),
      () => everyone(models, (model) => put(NotificationKey.UPDATE_NUM(this.type), model)),
    )
  }

  private delete(model: T): void {
    const record = model.p
    callLater(() => {
      // By now a new record may have come for the same config id.
      if (model.p === record) this.release(model)
    })
    together(
      () => {
        // Whoever reads the count from now on sees that nothing is left.
        if (record?.num) record.num = 0
      },
      () => {
        this.main.remove(model)
        this.leaveIndexes(model)
      },
    )
  }

  /** A model whose record is missing from a list stored anew. */
  private unbind(model: T): void {
    this.leaveIndexes(model)
    this.release(model)
  }

  private release(model: T): void {
    together(
      () => {
        model.p = null
      },
      () => this.info.isMultiple && this.made.delete(model) && model.dispose(),
    )
  }

  /** The one model of a config row stays to be found, and takes the next record with that id. */
  private leaveIndexes(model: T): void {
    for (const index of this.indexes.values())
      if (index !== this.config || this.info.isMultiple) index.remove(model)
  }
}

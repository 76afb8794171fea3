import type { BaseModel } from './baseModel'
import type { ConfigId } from './modelInfo'

/** Where models without a value are filed. */
export const unknown = 'unknown'

/** Where an id belongs data may hold a record, which says nothing and need not even have a text. */
const isId = (value: unknown): boolean => typeof value !== 'object' || value === null

/** Finds models by the value of one field. */
export class DataStore<T extends BaseModel = BaseModel> {
  private readonly models = new Map<string, Set<T>>()
  private readonly filedUnder = new Map<T, string>()

  constructor(readonly propertyName: string) {}

  /** Files the model under its current value, and nowhere else. */
  add(model: T): void {
    const value = this.valueOf(model)
    if (this.filedUnder.get(model) === value) return
    this.remove(model)
    this.filedUnder.set(model, value)
    const filed = this.models.get(value)
    if (filed) filed.add(model)
    else this.models.set(value, new Set([model]))
  }

  remove(model: T): void {
    const value = this.filedUnder.get(model)
    if (value === undefined) return
    this.filedUnder.delete(model)
    const filed = this.models.get(value)!
    filed.delete(model)
    if (!filed.size) this.models.delete(value)
  }

  first(value: unknown): T | null {
    return (isId(value) && this.models.get(String(value))?.values().next().value) || null
  }

  get(values: readonly unknown[]): T[] {
    return values.filter(isId).flatMap((value) => [...(this.models.get(String(value)) ?? [])])
  }

  protected has(model: T): boolean {
    return this.filedUnder.has(model)
  }

  protected valueOf(model: T): string {
    const value = model.getValue(this.propertyName)
    return String(value && isId(value) ? value : unknown)
  }
}

/** The models that hold a record, in the order their records came. */
export class MainDataStore<T extends BaseModel = BaseModel> extends DataStore<T> {
  readonly list: T[] = []

  override add(model: T): void {
    if (!this.has(model)) this.list.push(model)
    super.add(model)
  }

  override remove(model: T): void {
    if (this.has(model)) this.list.splice(this.list.indexOf(model), 1)
    super.remove(model)
  }

  removeAll(): void {
    for (const model of this.list.splice(0)) super.remove(model)
  }
}

/** Finds models by config id and makes those that are missing, so that things the player lacks have a model too. */
export class ConfigDataStore<T extends BaseModel = BaseModel> extends DataStore<T> {
  private readonly ids = new WeakMap<T, string>()

  constructor(
    propertyName: string,
    private readonly make: (id: ConfigId) => T | null,
  ) {
    super(propertyName)
  }

  /** A model of the row, not yet filed. */
  create(id: ConfigId): T | null {
    const model = this.make(id)
    // The row's id counts: a record may have a field of the same name for something else.
    if (model) this.ids.set(model, String(id))
    return model
  }

  override first(value: unknown): T | null {
    return super.first(value) ?? this.fileNew(value as ConfigId)
  }

  override get(values: readonly unknown[]): T[] {
    for (const value of values) this.first(value)
    return super.get(values)
  }

  protected override valueOf(model: T): string {
    return this.ids.get(model) ?? super.valueOf(model)
  }

  private fileNew(id: ConfigId): T | null {
    const model = isId(id) ? this.create(id) : null
    if (model) this.add(model)
    return model
  }
}

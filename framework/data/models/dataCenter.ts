import { everyone } from '../../../engine/events/failures'
import { getTypeId } from '../../runtime/typeId'
import type { BaseModel } from './baseModel'
import type { ModelClass } from './modelInfo'
import { Data } from './modelStore'

/** Classes whose stores hear of changes ahead of everybody who reads them, for each player anew. */
const injected = new Set<ModelClass<any>>()

/** Finds models. A class's store is made when it is first needed and follows the cache from then on. */
export const DataCenter = {
  /** By the class's type id. A store taken out is made anew from the cache at the next use; dispose it first. */
  _dataMap: new Map<number, Data<any>>(),

  injectionModel(type: ModelClass<any>): void {
    injected.add(type)
    DataCenter.getData(type)
  },

  getData<T extends BaseModel>(type: ModelClass<T>): Data<T> {
    const id = getTypeId(type)
    const known = DataCenter._dataMap.get(id)
    if (known) return known
    const data = new Data(type)
    DataCenter._dataMap.set(id, data)
    data.fill()
    return data
  },

  /** The first model with that value in the field, or null. */
  get<T extends BaseModel>(type: ModelClass<T>, field: string, value: unknown): T | null {
    return DataCenter.getData(type).index(field)?.first(value) ?? null
  },

  getMultiple<T extends BaseModel>(type: ModelClass<T>, field: string, ...values: unknown[]): T[] {
    return DataCenter.getData(type).index(field)?.get(values) ?? []
  },

  /** The models that hold a record, in order: a live list, to read only. */
  getList<T extends BaseModel>(type: ModelClass<T>): T[] {
    return DataCenter.getData(type).main.list
  },

  /** Before the next player. */
  reset(): void {
    const stores = [...DataCenter._dataMap.values()]
    DataCenter._dataMap.clear()
    try {
      everyone(stores, (store) => store.dispose())
    } finally {
      for (const type of injected) DataCenter.getData(type)
    }
  },
}

export const getModel = DataCenter.get
export const getMultipleModel = DataCenter.getMultiple
export const getModelList = DataCenter.getList
export const injectionModel = DataCenter.injectionModel

import type { BaseModel, SubModelCore } from './baseModel'

export type ConfigId = string | number

/** How a model class finds its records and rows; every class declares one as its static `info`. */
export class ModelInfo {
  /** The model class, set by its store. */
  type: ModelClass | null = null

  constructor(
    /** Cache key of the block that holds the records. */
    readonly moddo: string,
    /** The record field that tells the records apart, also in the server's changes. */
    readonly autoKey: string,
    /** Record field "as" config field, or one name for both. */
    readonly confKey: string,
    /** Further fields to find models by. */
    readonly otherKeys: readonly string[],
    /** The block's field with the list of records. */
    readonly listKey: string,
    readonly factory: (id: ConfigId) => any,
    readonly subCoreFactory: ((id: ConfigId) => SubModelCore) | null = null,
    /** True: a model for every record. False: one for every config row, whoever owns it. */
    readonly isMultiple = false,
  ) {}
}

export type ModelClass<T extends BaseModel = BaseModel> = (new () => T) & { info: ModelInfo }

export const DataUtils = {
  /** "cId as id" names a field of the record and one of the config row. */
  formatAliasKey(text: string): { proxyKey: string; configKey: string } {
    const alias = /([a-z_]+)\s*as\s*([a-z_]+)/i.exec(text)
    return alias ? { proxyKey: alias[1], configKey: alias[2] } : { proxyKey: text, configKey: text }
  },
}

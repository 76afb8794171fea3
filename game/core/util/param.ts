import { getConfig } from '../../../framework/data/tables'

/** One of the game's single figures by its name. Some hold an item and its count, others two of a kind. */
export const paramText = (name: string): string => getConfig('param_json', `${name}.value`, '')

export const paramNumber = (name: string): number => Number(paramText(name))

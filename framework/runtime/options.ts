import { launchOption } from '../../engine/host/capabilities'
import { is, isWeb } from './is'
import { baidu, wx } from './miniGame'
import { objects } from './objects'
import { allowedOption } from './optionTable'

const overrides = new Map<string, any>()
const nativeOptions = new Map<string, string | undefined>()
let queryText = ''
let query: Record<string, string> = {}

/** A launch option on whatever host; an absent one is empty or nothing, so test only its truth. */
export function getOption(key: string): any {
  if (overrides.has(key)) return overrides.get(key)
  const page = pageOptions()
  if (objects.has(page, key)) return page![key]
  if (is.xyx()) return wx.getQuery(key) || wx.getExtraData(key)
  if (is.baidu()) return baidu.getQuery(key) || baidu.getExtraData(key)
  if (isWeb()) return allowedOption(key, getWebOption(key))
  if (!nativeOptions.has(key)) nativeOptions.set(key, launchOption(key))
  return nativeOptions.get(key)
}

/** Overrides an option for this run; without a value the host's own one comes back. */
export function setOption(key: string, value?: unknown): void {
  if (value === undefined) overrides.delete(key)
  else overrides.set(key, value)
}

/** A value of the page address's query, which the page may change while it runs. */
export function getWebOption(key: string): string {
  const search = globalThis.location?.search ?? ''
  if (search !== queryText) {
    queryText = search
    query = objects.query2obj(search)
  }
  return (objects.has(query, key) && query[key]) || ''
}

/** A page may name, in `ombrel_option_key`, a record of its own that holds options. */
function pageOptions(): Record<string, any> | undefined {
  const globals = globalThis as Record<string, any>
  const name = globals.ombrel_option_key
  const record = name ? globals[name] : undefined
  return typeof record === 'object' && record ? record : undefined
}

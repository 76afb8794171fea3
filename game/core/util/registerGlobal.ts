import { isType } from '../../../framework/runtime/hooks'
import { registerClass } from '../../../framework/runtime/registry'

/** Names something for late bundles and the console, and a class for skins as well. */
export function registerGlobal(name: string, value: unknown): void {
  Object.assign(globalThis, { [name]: value })
  if (isType(value)) registerClass(name, value as new () => unknown)
}

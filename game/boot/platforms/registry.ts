import type { ConfirmOptions } from '../../core/session/screens'
import { screens } from '../../core/session/screens'
import type { PlatformComponents } from './components'
import type { PlatformBase } from './platformBase'
import { getPlatformInfo } from './platformInfo'

type AdapterClass = new () => PlatformBase

const classes = new Map<string, AdapterClass>()
const adapters = new Map<string, PlatformBase>()
let forced: PlatformBase | undefined
let fallback: PlatformBase

/** Registers the class under each of the platform ids, which spaces separate. Serves as a decorator too. */
export function regPlatform(ids: string): <T extends AdapterClass>(type: T) => T {
  return (type) => {
    for (const id of ids.split(/ +/)) if (id) classes.set(id, type)
    return type
  }
}

/** For platforms that nobody registered. */
export function setDefaultPlatform(adapter: PlatformBase): void {
  fallback = adapter
}

/** Whatever differs between the hosts of the game is asked of this one object. */
export function getPlatform(): PlatformBase {
  if (forced) return forced
  const { name } = getPlatformInfo()
  let adapter = adapters.get(name)
  if (adapter) return adapter
  const type = classes.get(name)
  if (!type) return fallback
  adapter = new type()
  adapters.set(name, adapter)
  return adapter
}

export function setPlatform(adapter?: PlatformBase): void {
  forced = adapter
}

export function getPlatConstant(name: string): any {
  return getPlatform().getConstant(name)
}

export function setPlatConstant(name: string, value: unknown): void {
  getPlatform().setConstant(name, value)
}

export function getPlatComp<K extends keyof PlatformComponents>(name: K): PlatformComponents[K] | undefined {
  return getPlatform().getComponent(name)
}

export function getClipboard(): PlatformComponents['clipboard'] | undefined {
  return getPlatComp('clipboard')
}

/** Whether the edition is one of these: by its name, its channel, or (a list) by both. */
export function ispf(...ids: (string | string[])[]): boolean {
  const { name, version } = getPlatform()
  const known = (id: string) => id === name || id === version
  return ids.some((id) => (Array.isArray(id) ? id.every(known) : typeof id === 'string' && known(id)))
}

/** Asks whether to start the game anew, and does so where the host can. */
export async function reloadConfirm(options: string | ConfirmOptions): Promise<void> {
  const asked = typeof options === 'string' ? { text: options } : { ...options }
  const { support } = getPlatComp('reload')!
  if (!support) asked.yes = ''
  if ((await screens.confirm(asked)) === 'yes' && support) getPlatComp('reload')!.reload()
}

import { is } from '../../../framework/runtime/is'
import { getOption } from '../../../framework/runtime/options'
import type { PlatformInfo } from '../../../framework/runtime/platformPort'

type Generator = () => PlatformInfo | undefined

/** Mini-game runtimes are known by themselves; everywhere else the launch options tell the edition. */
const runtimes: [name: string, test: () => unknown][] = [
  ['xiaoyouxi', is.wx],
  ['qqxyx', is.qqxyx],
  ['ttxyx', is.ttxyx],
  ['baiduxyx', is.baidu],
  ['fbinstant', is.fb],
  ['oppoRpk', () => 'qg' in globalThis],
]

let info: PlatformInfo | undefined
let generator: Generator | undefined

/** The edition and its build channel: one record for the whole run. */
export function getPlatformInfo(): PlatformInfo {
  info ??= generator?.() ?? findPlatform()
  return info
}

export function setPlatformInfo(fields: Partial<PlatformInfo>): void {
  Object.assign(getPlatformInfo(), fields)
}

/** May name the platform before anybody has asked for it. */
export function genPlatformInfo(generate: Generator): void {
  generator = generate
}

function findPlatform(): PlatformInfo {
  const runtime = runtimes.find(([, test]) => test())
  if (runtime) return { name: runtime[0], version: getOption('gameVersion') || 'release' }
  return { name: getOption('pf') || 'zorbit', version: getOption('gv') || 'local' }
}

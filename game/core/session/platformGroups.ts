import { platformPort } from '../../../framework/runtime/platformPort'

const centrePlatforms = new Set(['zorbit', 'vandok', 'traxo', 'shen', 'sorvik', 'peltra', 'nuvahk', 'taiwan'])
const directPlatforms = new Set(['zorbit', 'vandok', 'traxo'])

/** The edition speaks to the login centre's newer interface. */
export function isCenterPlatform(): boolean {
  return centrePlatforms.has(platformPort.getPlatformInfo().name)
}

/** Players have an account and a password with the publisher's own user centre. */
export function isDirectAccountLogin(): boolean {
  return directPlatforms.has(platformPort.getPlatformInfo().name)
}

/** The calls of the newer interface, and what they are called in the older one. */
const olderPaths = {
  'center/login': 'centerLogin.php',
  'center/gmLogin': 'gmcenterLogin.php',
  'center/server': 'getServer.php',
  'center/gongGaoList': 'gonggao.php',
  'client/uploadLog': 'uploadLog.php',
} as const

export function centrePath(path: keyof typeof olderPaths): string {
  return isCenterPlatform() ? path : olderPaths[path]
}

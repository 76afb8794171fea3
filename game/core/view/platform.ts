/*
 * Tells mini-game platforms by name and copies text to the clipboard.
 */
import { tr } from '../../../framework/data/locale'
import { platformPort } from '../../../framework/runtime/platformPort'
import { screens } from '../session/screens'

const miniGames = new Set(['xiaoyouxi', 'glimfa', 'qqxyx'])

export function isMiniGamePlatform(): boolean {
  return miniGames.has(platformPort.getPlatformInfo().name)
}

export function copyToClipboard(text: unknown): void {
  const copy = platformPort.getConstant('COPY')
  // A `COPY` constant goes before the clipboard component; this way reports no result, so no
  // success is announced.
  if (copy) {
    copy(String(text))
    return
  }
  platformPort.getPlatComp('clipboard')?.copy(String(text), (result: string) => {
    if (result === 'succes') screens.tellSuccess(tr('common@copy'))
  })
}

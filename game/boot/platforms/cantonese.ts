import { localStorage } from '../../../engine/host/storage'
import { getLocaleType, type LocaleType } from '../../../framework/data/locale'
import { res } from '../../../framework/data/resConfig'
import { functions } from '../../../framework/runtime/functions'
import { getOption } from '../../../framework/runtime/options'
import { audioPorts } from '../../core/audio/audioPorts'
import type { CentreReply } from '../session/serverList'
import { sessionPorts } from '../session/sessionPorts'
import { getPlatformInfo } from './platformInfo'

/** Who plays on the device hears what was chosen on it, whatever the account. */
const storageKey = 'selectCantonese'
const region = { locate: 0 as unknown }
let locale: LocaleType | undefined

/** Some editions play another music at the login. */
export const initCantoneseBgm = functions.once(() => {
  const { name } = getPlatformInfo()
  if (name === 'nuvahk' || (name === 'zorbit' && getOption('gv') === 'beta'))
    res.setResAlias('bgm_land_mp3', 'bgm_dailyboss_mp3')
})

/** 1 where Cantonese is spoken, by the player's address. */
export function setLocateInfo({ locate }: CentreReply): void {
  region.locate = String(getOption('testCantonese')) === '1' ? 1 : locate
}

/** Voices and the opening film are in Cantonese: as chosen, else as most players of the region want them. */
export function isCantonese(): boolean {
  const chosen = localStorage.getItem(storageKey)
  if (chosen) return chosen === '1'
  locale ??= getLocaleType()
  return locale === 'zh_hant' && region.locate === 1
}

export function setCantonese(on: boolean): void {
  localStorage.setItem(storageKey, on ? '1' : '2')
}

audioPorts.isCantonese = isCantonese
sessionPorts.setLocateInfo = setLocateInfo

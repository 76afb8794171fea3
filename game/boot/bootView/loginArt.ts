import type { Label } from '../../../engine/text/label'
import type { Group } from '../../../engine/ui/group'
import { tr } from '../../../framework/data/locale'
import { getOption } from '../../../framework/runtime/options'
import { getGameChannel } from '../../core/session/loginResult'
import { stretchFullWidth } from '../../core/util/backgrounds'
import { getPlatformInfo } from '../platforms/platformInfo'

const platform = () => getPlatformInfo().name
const isTavilEdition = () =>
  platform() === 'nuvahk' || (platform() === 'zorbit' && getOption('gv') === 'beta')
const overseas = new Set(['peltra', 'nuvahk', 'taiwan'])

/** The edition's picture behind the login scene or, without the flag, behind the views that come before it. */
export function loginBackground(atLogin: boolean): string {
  if (isTavilEdition()) return atLogin ? 'bg_login_eng_1_jpg' : 'bg_login_hant_2_jpg'
  if (overseas.has(platform())) return atLogin ? 'bg_login_eng_1_jpg' : 'bg_login_eng_2_jpg'
  return 'bg_login_jpg'
}

const logosByChannel: Record<string, string> = {
  4901: 'icon_logo_7_png',
  4902: 'icon_logo_7_png',
  4903: 'icon_logo_6_png',
  4904: 'icon_logo_6_png',
  4905: 'icon_logo_6_png',
}

export function loginLogo(): string {
  const chosen = getOption('logo')
  if (chosen) return String(chosen) === 'false' ? '' : chosen
  if (isTavilEdition() || getOption('fan')) return 'icon_logo_8_png'
  if (getOption('pf') === 'peltra') return 'icon_logo_1_png'
  if (getOption('pf') === 'taiwan') return 'icon_logo_8_png'
  return logosByChannel[getGameChannel().channelId] ?? 'icon_logo_png'
}

/** The notice that games of the home market carry on their first screens. */
export function showHealthAdvisory(view: { commonBg2: Group; copyrightText: Label }): void {
  const { commonBg2, copyrightText } = view
  commonBg2.visible = true
  copyrightText.text = overseas.has(platform()) ? '' : tr('common@copyright')
  if (!overseas.has(platform())) stretchFullWidth(commonBg2)
}

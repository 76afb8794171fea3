import { isDeveloper } from './build'

/**
 * Anybody can write a link to the game, so what the page address may set is listed here. Options that name servers,
 * weaken the connection or open developer paths count only for developers.
 */
const word = /^[\w.,-]*$/
const flag = /^(0|1|true|false)$/
const number = /^-?\d+(\.\d+)?$/
const text = /^[^<>"'`\\]*$/

const open: Record<string, RegExp> = {
  pf: word,
  gv: word,
  gVer: word,
  fv: word,
  gameVersion: word,
  clientVer: word,
  codeVer: word,
  resVer: word,
  zh_cnVer: word,
  zh_hantVer: word,
  channelId: word,
  subGastrunAppId: word,
  plat: word,
  locate: /^zh_(cn|hant)$/,
  frameRate: number,
  screenTop: number,
  offsetScreen: number,
  logo: flag,
  declar: word,
  fan: word,
  hiddenPlatform: flag,
  // Links that players share tell whom the newcomer owes the way to.
  spid: text,
  shareid: text,
  sharefrom: text,
  shareTime: text,
  // Only known pages are followed.
  shortUrl: text,
  // For the people who review the build.
  gsh: flag,
  guestName: text,
  token: text,
}

export function allowedOption(name: string, value: string): string {
  const allowed = Object.hasOwn(open, name) ? open[name].test(value) : isDeveloper()
  return allowed ? value : ''
}

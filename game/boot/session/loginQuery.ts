/*
 * Builds the query fields for the login services: loginListQuery for the list, centreQuery for a
 * login at the centre. Both merge platform constants with values found at run time, and the order
 * of the spreads decides who wins. Only centreQuery escapes its values, as the last step after
 * merging.
 */
import { getLocaleType } from '../../../framework/data/locale'
import { is, isNative } from '../../../framework/runtime/is'
import { wx } from '../../../framework/runtime/miniGame'
import { getOption } from '../../../framework/runtime/options'
import { platformPort } from '../../../framework/runtime/platformPort'
import { sessionPorts } from './sessionPorts'

type Query = Record<string, unknown>

/** Sent as the client's version to services that only want to know that there is one. */
const version = '0.0.1'

export function loginListQuery(): Query {
  const { name, version: channel } = platformPort.getPlatformInfo()
  return {
    time: version,
    app_version: (!is.android() && platformPort.getConstant('app_version')) || '',
    pf: platformPort.getConstant('spf') || name,
    gv: channel,
    ...osField(),
    locate: getLocaleType(),
    ...platformPort.getConstant('loginListQuery'),
  }
}

/** What every login at the centre carries; later sources win, and all values are escaped here. */
export function centreQuery(login: object): Query {
  // Options of the client override the given login, which overrides the platform's constants.
  const fields = {
    ...platformPort.getConstant('platformParams'),
    ...login,
    ...getParams(),
    time: version,
    qTime: version,
  }
  return Object.fromEntries(Object.entries(fields).map(([name, value]) => [name, escapeField(value)]))
}

export function escapeField(value: unknown): string {
  // Strings are escaped as they are, the rest as JSON: { a: 1 } becomes %7B%22a%22%3A1%7D.
  // JSON.stringify gives undefined for undefined, which ends as an empty text.
  return encodeURIComponent(typeof value === 'string' ? value : (JSON.stringify(value) ?? ''))
}

export function osField(): Query {
  if (is.android()) return { os: 'Android' }
  if (is.ios()) return { os: 'IOS' }
  return is.web() && !is.xyx() && !isNative() ? { os: 'Other' } : {}
}

function getParams(): Query {
  const params: Query = {
    loginType: sessionPorts.loginType() || platformPort.getPlatformInfo().name,
    ...optionFields('ver', 'fv'),
    ...hostFields(),
  }
  for (const name of ['spid', 'shareid', 'sharefrom', 'shareTime'])
    Object.assign(params, optionFields(name, name))
  if (is.wx()) params.spid ??= wx.getReferrerAppId()
  // The platform's constant beats the option and the referrer.
  const spid = platformPort.getConstant('rewriteSpId') ?? params.spid
  // A key left undefined would still override an spid from the earlier sources in centreQuery, and
  // go out as an empty text.
  if (spid === undefined) delete params.spid
  else params.spid = spid
  return params
}

function optionFields(field: string, option: string): Query {
  const value = getOption(option)
  return value ? { [field]: value } : {}
}

function hostFields(): Query {
  if (!is.wx() && !is.qqxyx()) return {}
  const platform = wx.getSystem('platform')
  // A platform that is neither of these gets no zoneId, since spreading false adds nothing.
  const zones: Query = { ios: 2, android: 1 }
  return {
    ...(Object.hasOwn(zones, platform) && { zoneId: zones[platform] }),
    device: [platform, wx.getSystem('brand') || 'iphone', wx.getSystem('model')].join('#'),
  }
}

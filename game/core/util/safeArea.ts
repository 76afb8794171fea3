import { display } from '../../../framework/runtime/display'
import { is } from '../../../framework/runtime/is'
import { wx } from '../../../framework/runtime/miniGame'
import { getOption } from '../../../framework/runtime/options'
import { design } from './design'

/** The part of the screen that notches and status bars leave free, in pixels of the stage. */
export interface SafeArea {
  notch: boolean
  top: number
  bottom: number
  /** In the design's pixels where the stage is lower than the design. */
  height: number
}

const notchedPhones = new Set(['414×896', '375×812', '428×926'])

let area: SafeArea | undefined

/** Measured once: the game does not turn with the phone. */
export function getSafeArea(): SafeArea {
  area ??= measure()
  return area
}

export function getScreenOffset(): number {
  return 0
}

/** Stretches a background over the whole screen, notch included. */
export function applySafeArea(background: { top: number; bottom: number } | null | undefined): void {
  const { top, bottom } = getSafeArea()
  if (!background || top <= 0) return
  background.top = -(top + getScreenOffset())
  background.bottom = -bottom
}

function measure(): SafeArea {
  const { stageW, stageH } = display
  const fit = stageH < design.height ? design.height / stageH : 1
  const make = (notch: boolean, margin: number, bottom = 0, left = stageH - margin - bottom): SafeArea => ({
    notch,
    top: margin + getScreenOffset(),
    bottom,
    height: left * fit,
  })
  const given = getOption('screenTop')
  if (given) return make(true, Number.parseInt(given, 10) || 0)
  if (isNotchedPhone()) return make(true, 60, 30)
  if (is.wx() || is.qqxyx())
    return make(true, (wx.getSystem('statusBarHeight') - 20) * wx.getSystem('pixelRatio'))
  return make(false, stageH / stageW > design.height / design.width ? 60 : 0)
}

function isNotchedPhone(): boolean {
  const { availWidth = 0, availHeight = 0 } = globalThis.screen ?? {}
  const size = [availWidth, availHeight].sort((a, b) => a - b).join('×')
  const isPhone = !!globalThis.navigator?.userAgent?.includes('iPhone')
  return (isPhone && notchedPhones.has(size)) || is.phx()
}

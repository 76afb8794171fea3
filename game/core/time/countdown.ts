import type { Label } from '../../../engine/text/label'
import { clearInterval, setInterval } from '../../../engine/time/timers'
import type { Button } from '../../../engine/ui/controls/button'
import type { ProgressBar } from '../../../engine/ui/controls/progressBar'
import { tr } from '../../../framework/data/locale'
import type { Disposable } from '../../../framework/runtime/disposable'
import { time } from '../../../framework/runtime/time'
import { DAY } from '../../shared/time'
import { setHtmlText } from '../view/richText'
import { isOver, leftSeconds } from './gameDay'
import { timeSecFormat } from './timeTexts'

export interface CountdownOptions {
  /** Shows the time. */
  component?: Label | Button | ProgressBar
  /** Server seconds. One that the server has not told yet may follow with `start`. */
  endTime?: number
  /** Of a progress bar. */
  max?: number | (() => number)
  /** A progress bar fills instead of running empty. */
  reverse?: boolean
  /** A text with the time in it, as {time}, or a function that makes it from the seconds left. */
  trKey?: string | ((left: number) => string)
  /** A mask of the fields d, h, m and s. */
  format?: string
  /** 3时5分 instead of 03:05:00. */
  isAct?: boolean
  timeColor?: number
  step?: () => unknown
  complete?: () => unknown
}

/** The one whose end is being told. */
let ending: Countdown | null = null

/**
 * Shows the time left until a moment, second by second. For one that has passed it ends at once; but where the end of another
 * began it, only with its next tick: what goes on from end to end, while the server is late with a new moment, would never
 * come back.
 */
export class Countdown implements Disposable {
  private readonly options: CountdownOptions
  private timer = 0
  private isBeginning = false
  /** Begun by its end, before anybody could hold this one: whoever lets go of it means both. */
  private heir: Countdown | null = null

  constructor(options: CountdownOptions) {
    this.options = { ...options }
    const { component } = options
    if (isBar(component))
      component.labelFunction = (value) => this.getText(options.reverse ? this.max - value : value)
    this.start()
  }

  start(more: Partial<CountdownOptions> = {}): void {
    Object.assign(this.options, more)
    this.dispose()
    if (ending?.isBeginning && ending !== this && ending.options.component === this.options.component)
      ending.heir = this
    // Armed before the first tick, which may already be the last.
    this.timer = setInterval(this.coutndown, this, 1000)
    this.isBeginning = true
    this.coutndown()
    this.isBeginning = false
  }

  dispose(): void {
    clearInterval(this.timer)
    this.heir?.dispose()
    this.heir = null
  }

  /** One tick. */
  coutndown(): void {
    const { endTime, step, complete } = this.options
    step?.()
    const left = leftSeconds(endTime ?? Number.NaN)
    if (Number.isNaN(left)) return
    this.show(left)
    if (left > 0 || !complete || (this.isBeginning && ending)) return
    this.options.complete = undefined
    this.dispose()
    const outer = ending
    ending = this
    try {
      complete()
    } finally {
      ending = outer
    }
  }

  getText(seconds: number): string {
    const { trKey } = this.options
    if (typeof trKey === 'function') return trKey(seconds)
    return trKey ? tr(trKey, { time: this.getTimeInfo(seconds) }) : this.getTimeInfo(seconds)
  }

  getTimeInfo(seconds: number): string {
    const { format, timeColor } = this.options
    const text = time.leftCountdown(seconds, format ?? this.mask(seconds))
    return isColour(timeColor) ? `<font color=${timeColor}>${text}</font>` : text
  }

  private mask(seconds: number): string {
    const { isAct } = this.options
    const hours = isAct ? `h${tr('main@hour')}m${tr('main@min')}` : 'hh:mm:ss'
    if (seconds > DAY) return `d${tr('main@day')}${hours}`
    return isAct ? `${hours}s${tr('main@sec')}` : hours
  }

  private get max(): number {
    const { max, component } = this.options
    return (typeof max === 'function' ? max() : max) ?? (component as ProgressBar).maximum
  }

  private show(left: number): void {
    const { component, reverse, timeColor } = this.options
    if (!component) return
    if (isBar(component)) {
      component.maximum = this.max
      component.value = reverse ? this.max - left : left
      return
    }
    const text = this.getText(left)
    if ('label' in component) component.label = text
    // The game's own texts may colour the time themselves.
    else if (isColour(timeColor) || text.includes('</font>')) setHtmlText(component, text)
    else component.text = text
  }
}

/** Says how long an event goes on, or that it is over. */
export function countToEnd(component: Label, endTime: number, complete: () => unknown): Disposable[] {
  if (!isOver(endTime)) {
    const trKey = (left: number) => timeSecFormat(left, 4)
    return [new Countdown({ component, endTime, trKey, complete })]
  }
  component.text = tr('main@actIsEnd')
  return []
}

function isBar(component: CountdownOptions['component']): component is ProgressBar {
  return !!component && 'labelFunction' in component
}

function isColour(colour: number | undefined): colour is number {
  return colour !== undefined && colour >= 0
}

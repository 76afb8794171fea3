/*
 * Fills six text fields with the current server time, holds them to a real date and, on
 * confirmation, turns them back into a timestamp for the client's server clock. doFix runs when a
 * field loses focus and again from onOk, so the timestamp is built from corrected text. Fields,
 * ranges and inputs share one order, year to second, and must change together.
 */
import { Event } from '../../../engine/events/event'
import { put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { TextInput } from '../../../framework/ui/widgets/textInput'
import { ActivityManager } from '../../core/activity/activityManager'
import { serverNow, setServerTime } from '../../core/time/serverClock'
import { addDisposableListener } from '../../core/util/disposables'

type Fields = [year: number, month: number, day: number, hour: number, minute: number, second: number]

const ranges = [
  [2020, 3000],
  [1, 12],
  [1, 31],
  [0, 23],
  [0, 59],
  [0, 59],
] as const

/** Lets game masters look at another time: what the client shows by the clock follows it. */
export class GMTimePanel extends UIComponent {
  declare input1: TextInput
  declare input2: TextInput
  declare input3: TextInput
  declare input4: TextInput
  declare input5: TextInput
  declare input6: TextInput
  declare btn_ok: Button

  constructor() {
    super()
    this.skinName = 'GMTimeSkin'
  }

  private get inputs(): TextInput[] {
    return [this.input1, this.input2, this.input3, this.input4, this.input5, this.input6]
  }

  override onReady(): void {
    const now = new Date(serverNow(false))
    this.write([
      ...([now.getFullYear(), now.getMonth() + 1, now.getDate()] as const),
      ...([now.getHours(), now.getMinutes(), now.getSeconds()] as const),
    ])
    for (const input of this.inputs)
      this.disposeArr.push(addDisposableListener(input, Event.FOCUS_OUT, this.doFix, this))
    this.tap(this.btn_ok, this.onOk, this)
  }

  override onExit(): void {
    super.onExit()
    put('mission_cross_change')
  }

  /** An emptied field stays empty, and counts as 0. */
  doFix(): void {
    const typed = this.inputs.map(({ text }) => Number(text))
    const fixed = typed.map((value, i) => within(value, ranges[i]!)) as Fields
    // Day 0 means the last day of the month before, and Date counts months from 0, so the typed
    // month fits unchanged: 2024 and 2 give 29, and a typed 31 becomes 29.
    const lastDay = new Date(fixed[0], fixed[1], 0).getDate()
    fixed[2] = within(fixed[2], [1, lastDay])
    // Only corrected fields are written. An empty hour reads as 0, which is in range, and stays
    // empty; an empty month is raised to 1 and written.
    for (const [i, input] of this.inputs.entries()) if (fixed[i] !== typed[i]) input.text = String(fixed[i])
  }

  private onOk(): void {
    this.doFix()
    const [year, month, day, hour, minute, second] = this.inputs.map(({ text }) => Number(text)) as Fields
    // The fields are read as local time and stored in whole seconds. The clock moves before the
    // event and the rebuilt activity map, so both work with the new time.
    setServerTime(Math.floor(new Date(year, month - 1, day, hour, minute, second).getTime() / 1000))
    put('Activity_Over')
    ActivityManager.initActMap(true)
    UI.remove(this)
  }

  private write(fields: Fields): void {
    for (const [i, input] of this.inputs.entries()) input.text = String(fields[i])
  }
}

const within = (value: number, [least, most]: readonly [number, number]) =>
  Math.min(most, Math.max(least, value))

/*
 * Puts a small red label on the stage, once, and rewrites its text every 1000 milliseconds.
 */
import { Label } from '../../../engine/text/label'
import { display } from '../../../framework/runtime/display'
import { functions } from '../../../framework/runtime/functions'
import { setInterval } from '../../../framework/runtime/timers'
import { TimeUtil } from '../../core/time/timeUtil'

/** Shows the server's time in a corner of the screen. */
export const DebugTraceTime = functions.once((): void => {
  const label = new Label()
  Object.assign(label, { size: 24, textColor: 0xff0000, stroke: 2, touchEnabled: false })
  // Measured from the stage's height at this moment; a later resize does not move the label.
  label.y = display.stageH - 30
  display.stage.addChild(label)
  setInterval(() => (label.text = TimeUtil.getCurSeconds()), null, 1000)
})

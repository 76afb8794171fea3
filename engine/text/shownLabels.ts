import type { Stage } from '../display/stage'
import { callLater } from '../time/frame'
import { onFont } from './fonts'
import { dropIdlePictures } from './textPicture'

interface ShownLabel {
  readonly stage: Stage | null
  redraw(): void
}

const shown = new Set<ShownLabel>()

/** Picture pixels for each stage pixel, as many as the screen draws: letters stay sharp when the two agree. */
export let textResolution = 1
let stageSeen: Stage | null = null

/** While it is on the stage, a label is drawn anew when fonts or the screen have changed. */
export function followScreen(label: ShownLabel): void {
  shown.add(label)
  const { stage } = label
  if (stage === stageSeen) return
  // The stage fits itself to the window after the window's own event.
  if (!stageSeen) addEventListener('resize', () => callLater(fitResolution))
  stageSeen = stage
  fitResolution()
}

export function leaveScreen(label: ShownLabel): void {
  shown.delete(label)
}

function fitResolution(): void {
  const next = Math.min(2, (globalThis.devicePixelRatio || 1) / (stageSeen?.pageScale || 1))
  if (next === textResolution) return
  textResolution = next
  redrawAll()
}

/** No picture is right any more. */
function redrawAll(): void {
  dropIdlePictures()
  for (const label of shown) label.redraw()
}

onFont(redrawAll)

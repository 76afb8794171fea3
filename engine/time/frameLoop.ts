import { runFrame } from './frame'

/** Deferred calls, and with them the server's messages, go on in a hidden page at this pace. */
const hiddenInterval = 500

/** Screens are not exact: a frame that comes so many milliseconds early counts as due. */
const tolerance = 4

/**
 * Runs the frames: with the screen's own rhythm, thinned out to the frame rate, and by a slow timer without drawing
 * while the page is hidden, where the screen gives no rhythm.
 */
export class FrameLoop {
  frameRate = 30
  private request = 0
  private timer: ReturnType<typeof setInterval> | undefined
  private due = 0
  private asked = false

  start(): void {
    this.stop()
    if (document.hidden) this.timer = setInterval(() => runFrame(false), hiddenInterval)
    else this.request = requestAnimationFrame(this.screenFrame)
  }

  stop(): void {
    cancelAnimationFrame(this.request)
    clearInterval(this.timer)
  }

  /** The next picture of the screen is drawn even where the frame rate would skip it: a finger moved. */
  hurry(): void {
    this.asked = true
  }

  private readonly screenFrame = (time: number): void => {
    this.request = requestAnimationFrame(this.screenFrame)
    const late = time - this.due
    const punctual = late >= -tolerance
    if (!punctual && !this.asked) return
    const interval = 1000 / this.frameRate
    // A little lateness is made up for; extra frames and long pauses begin the rhythm anew.
    this.due = (punctual && late < interval ? this.due : time) + interval
    this.asked = runFrame()
  }
}

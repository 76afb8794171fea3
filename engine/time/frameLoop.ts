import { runFrame } from './frame'

/** Deferred calls, and with them the server's messages, go on in a hidden page at this pace. */
const hiddenInterval = 500

/** Screens are not exact: a frame that comes so many milliseconds early counts as due. */
const tolerance = 4

/** Asked for so long ahead, the screen's next picture is the one that is due, also where it shows only 60 a second. */
const ahead = 14
/** Shorter pauses come too late. */
const shortestPause = 4
/** The page's own, so that frames go on where a test holds time up. */
const { setTimeout: pause, clearTimeout: endPause } = globalThis
const screenTime = performance.now.bind(performance)

/**
 * Runs the frames: with the screen's own rhythm, thinned out to the frame rate, and by a slow timer without drawing
 * while the page is hidden, where the screen gives no rhythm.
 */
export class FrameLoop {
  frameRate = 30
  private request = 0
  private timer: ReturnType<typeof setInterval> | undefined
  private rest: ReturnType<typeof setTimeout> | undefined
  private due = 0
  private asked = false

  start(): void {
    this.stop()
    if (document.hidden) this.timer = setInterval(() => runFrame(false), hiddenInterval)
    else this.askScreen()
  }

  stop(): void {
    cancelAnimationFrame(this.request)
    clearInterval(this.timer)
    this.endRest()
  }

  /** The next picture of the screen is drawn even where the frame rate would skip it: a finger moved. */
  hurry(): void {
    this.asked = true
    if (this.rest === undefined) return
    this.endRest()
    this.askScreen()
  }

  private readonly askScreen = (): void => {
    this.rest = undefined
    this.request = requestAnimationFrame(this.screenFrame)
  }

  /** Even a pass in which nothing happens costs the browser time. */
  private awaitNext(): void {
    const free = this.asked ? 0 : this.due - screenTime() - ahead
    if (free < shortestPause) this.askScreen()
    else this.rest = pause(this.askScreen, free)
  }

  private endRest(): void {
    endPause(this.rest)
    this.rest = undefined
  }

  private readonly screenFrame = (time: number): void => {
    this.run(time)
    this.awaitNext()
  }

  private run(time: number): void {
    const late = time - this.due
    const punctual = late >= -tolerance
    if (!punctual && !this.asked) return
    const interval = 1000 / this.frameRate
    // A little lateness is made up for; extra frames and long pauses begin the rhythm anew.
    this.due = (punctual && late < interval ? this.due : time) + interval
    this.asked = runFrame()
  }
}

import { Event } from '../events/event'
import { guard } from '../events/failures'
import { followVisibility } from '../host/visibility'
import { Screen } from '../render/screen'
import { frameSteps } from '../time/frame'
import { FrameLoop } from '../time/frameLoop'
import { type Group, UILayer } from '../ui/group'
import { DisplayContainer } from './displayContainer'
import { type DisplayObject, frameListeners } from './displayObject'
import { followMouse } from './mouse'
import { Texture } from './texture'
import { TouchDispatcher } from './touch'

export interface StageOptions {
  /** The page element that gets the canvas; its size is watched. */
  host: HTMLElement
  /** Design width; the height follows the window's shape. Default 750. */
  contentWidth?: number
  /** Used for broad windows, which show the design's shape in their middle. Default 1334. */
  contentHeight?: number
  /** Drawn frames per second, default 30. */
  frameRate?: number
  background?: number
}

/** Height to width of the broadest window that still counts as upright: a tablet's, less its browser's bars. */
const broadest = 1.2

/** Sharper than this the eye sees no difference, and the graphics card would have to fill it. */
const finest = 2

/**
 * RESIZE on every change of size; ACTIVATE and DEACTIVATE follow the page's visibility; PICTURES_LOST after the graphics
 * card forgot what render textures held.
 */
export class Stage extends DisplayContainer {
  maxTouches = 1
  readonly canvas: HTMLCanvasElement
  /** The layer for full-stage groups. */
  readonly root: Group
  private readonly loop = new FrameLoop()
  private readonly ends: (() => void)[] = []
  private designWidth: number
  private designHeight: number
  private scale = 1

  static async create(options: StageOptions): Promise<Stage> {
    const canvas = document.createElement('canvas')
    const screen = await Screen.create(canvas, options.background ?? 0x000000)
    return new Stage(options, canvas, screen)
  }

  private constructor(
    private readonly options: StageOptions,
    canvas: HTMLCanvasElement,
    private readonly screen: Screen,
  ) {
    super()
    this.canvas = canvas
    this.designWidth = options.contentWidth ?? 750
    this.designHeight = options.contentHeight ?? 1334
    this.loop.frameRate = options.frameRate ?? 30
    canvas.style.cssText = 'position:absolute;display:block;touch-action:none;outline:none'
    options.host.appendChild(canvas)

    this.setStage(this)
    this.enterStage()
    this.root = new UILayer()
    this.root.touchEnabled = false
    this.addChild(this.root)

    this.fit()
    const watch = new ResizeObserver(() => this.fit())
    watch.observe(options.host)
    this.ends.push(() => watch.disconnect(), followVisibility(this.visibilityChanged))
    this.followFinger()
    this.ends.push(followMouse(this))
    canvas.addEventListener('webglcontextrestored', () => {
      screen.renew(this.node)
      this.dispatch(Event.PICTURES_LOST)
    })

    frameSteps.enterFrame = () => {
      for (const object of frameListeners) {
        if (object.hasEventListener(Event.ENTER_FRAME)) guard(() => object.dispatch(Event.ENTER_FRAME))
        else frameListeners.delete(object)
      }
    }
    frameSteps.draw = () => this.draw()
    this.loop.start()
  }

  get frameRate(): number {
    return this.loop.frameRate
  }

  set frameRate(value: number) {
    if (value > 0) this.loop.frameRate = value
  }

  /** Stage pixels per page pixel; with the canvas's place on the page, for real page inputs laid over it. */
  get pageScale(): number {
    return this.scale
  }

  setContentSize(width: number, height: number): void {
    this.designWidth = width
    this.designHeight = height
    this.fit()
  }

  /** Draws at once, for tests and snapshots. */
  render(): void {
    frameSteps.validate()
    this.draw(true)
  }

  dispose(): void {
    this.loop.stop()
    for (const end of this.ends) end()
    this.removeChildren()
    frameSteps.draw = frameSteps.enterFrame = () => {}
    this.screen.dispose()
    this.canvas.remove()
  }

  private draw(always = false): void {
    this.screen.draw(this.node, always)
  }

  /** Upright windows are filled, whatever their height; a broad one gets the design's shape in its middle. */
  private fit(): void {
    const { canvas, designWidth: width } = this
    const { clientWidth, clientHeight } = this.options.host
    const pageWidth = clientWidth || 1
    const pageHeight = clientHeight || 1
    const upright = pageHeight / pageWidth
    const shape = upright < broadest ? this.designHeight / width : upright
    const height = Math.round(width * shape)
    const density = devicePixelRatio || 1
    const pixels = Math.round(Math.min(pageWidth, pageHeight / shape) * density)
    this.screen.resize(width, height, Math.min(finest, pixels / width))
    // One pixel of the canvas is one of the screen: anything between would blur all texts.
    const size = pixels / canvas.width / density
    const onScreen = (place: number) => `${Math.round(place * density) / density}px`
    this.scale = width / (canvas.width * size)
    Object.assign(canvas.style, {
      width: `${canvas.width * size}px`,
      height: `${canvas.height * size}px`,
      left: onScreen((pageWidth - canvas.width * size) / 2),
      top: onScreen((pageHeight - canvas.height * size) / 2),
    })
    this.setLayoutSize(width, height)
  }

  private readonly visibilityChanged = (visible: boolean): void => {
    this.loop.start()
    this.dispatch(visible ? Event.ACTIVATE : Event.DEACTIVATE)
  }

  private followFinger(): void {
    const touch = new TouchDispatcher(this)
    const { canvas } = this
    let finger: number | null = null
    const follow = (type: string, fn: (event: PointerEvent, x: number, y: number) => void) => {
      const listener = (event: PointerEvent) => {
        if (type === 'pointerdown' ? finger !== null || event.button > 0 : event.pointerId !== finger) return
        const { left, top } = canvas.getBoundingClientRect()
        this.loop.hurry()
        fn(event, (event.clientX - left) * this.scale, (event.clientY - top) * this.scale)
      }
      const source: HTMLElement | Window = type === 'pointerdown' ? canvas : window
      source.addEventListener(type, listener as EventListener)
      this.ends.push(() => source.removeEventListener(type, listener as EventListener))
    }
    follow('pointerdown', (event, x, y) => {
      finger = event.pointerId
      touch.begin(x, y)
    })
    follow('pointermove', (_event, x, y) => touch.move(x, y))
    follow('pointerup', (_event, x, y) => {
      finger = null
      touch.end(x, y)
    })
    follow('pointercancel', () => {
      finger = null
      touch.abort()
    })
    canvas.addEventListener('contextmenu', (event) => event.preventDefault())
  }
}

export interface EngineCounts {
  textures: number
  listeners: number
  displayObjects: number
}

/** What lives now, for leak checks: bitmaps, and the stage's objects with their listeners. */
export function engineCounts(stage: Stage): EngineCounts {
  const counts = { textures: Texture.liveCount, listeners: 0, displayObjects: 0 }
  const count = (object: DisplayObject) => {
    counts.displayObjects++
    counts.listeners += object.listenerCount
    if (object instanceof DisplayContainer) object.children.forEach(count)
  }
  count(stage)
  return counts
}

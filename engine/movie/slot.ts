import { DisplayContainer } from '../display/displayContainer'
import type { DisplayObject } from '../display/displayObject'
import { Quad } from '../render/quadsNode'
import type { RigSlot } from './rig'
import type { Sheet } from './sheet'

/** A place in a figure that shows one of its pictures, or a live object that the animation carries along. */
export class Slot {
  readonly quad = new Quad()
  /** Holds a live object and is moved in its place, so that the object's own properties stay free. */
  readonly carrier = new DisplayContainer()
  /** Which display shows; -1 none. */
  index = -1
  private lives: (DisplayObject | null)[] = []
  private dressed = -1

  constructor(
    readonly rig: RigSlot,
    /** Tells the figure that a live object came or went. */
    private readonly changed: () => void,
  ) {
    this.quad.adds = rig.adds
    this.index = rig.show
    this.carrier.blendMode = rig.adds ? 'add' : 'normal'
  }

  get name(): string {
    return this.rig.name
  }

  /** The live object that it shows now. */
  get display(): DisplayObject | null {
    return this.lives[this.index] ?? null
  }

  /** Live objects in the places of pictures; null leaves the place to the figure's own picture. */
  get displayList(): (DisplayObject | null)[] {
    const length = Math.max(this.rig.displays.length, this.lives.length)
    return Array.from({ length }, (_, i) => this.lives[i] ?? null)
  }

  set displayList(list: (DisplayObject | null)[]) {
    this.lives = [...list]
    this.showLive()
    this.changed()
  }

  get isLive(): boolean {
    return this.lives.some(Boolean)
  }

  /** An object that is only hidden for some frames stays on the stage: coming back must not start it anew. */
  showLive(): void {
    const { carrier, display } = this
    const shown = carrier.getChildAt(0)
    carrier.visible = !!display
    if (shown === display || (!display && this.lives.includes(shown))) return
    if (shown) carrier.removeChild(shown)
    if (!display) return
    display.x = display.y = display.rotation = 0
    display.scaleX = display.scaleY = 1
    carrier.addChild(display)
  }

  /** False when it has no picture to show. */
  dress(sheet: Sheet): boolean {
    const display = this.rig.displays[this.index]
    if (!display) return false
    if (this.dressed !== this.index) {
      if (!sheet.dress(this.quad, display.picture, display.pivotX, display.pivotY)) return false
      this.dressed = this.index
    }
    return true
  }

  /** Its picture must be taken anew. */
  undress(): void {
    this.dressed = -1
  }
}

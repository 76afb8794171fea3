import { DisplayContainer } from '../display/displayContainer'
import { Matrix } from '../display/geometry'
import type { Texture } from '../display/texture'
import { EventDispatcher } from '../events/eventDispatcher'
import { ArmatureAnimation } from './armatureAnimation'
import { MovieSprites } from './movieSprites'
import { FRAME_EVENT } from './playhead'
import type { Action, Rig } from './rig'
import type { Sheet } from './sheet'
import { Slot } from './slot'

const carried = new Matrix()

/** FRAME_EVENT with the event's name as `data`, COMPLETE after the last pass, LOOP_COMPLETE after every pass. */
export class Armature extends EventDispatcher {
  static readonly FRAME_EVENT = FRAME_EVENT
  readonly display = new DisplayContainer()
  readonly animation = new ArmatureAnimation(this)
  /** Ticks pass it by. */
  updateLock = false
  private readonly slots: Slot[]
  private readonly sprites = [this.newSprites()]
  private sheet: Sheet
  private sheetVersion = 0
  private order: readonly number[]
  private hasLive = false
  /** The action that its slots show. */
  private posedFor: Action | null = null
  private posed = false
  /** Every slot has taken its picture since all had to be taken anew. */
  private dressed = false

  constructor(
    readonly rig: Rig,
    private readonly ownSheet: Sheet,
    readonly fileName: string,
  ) {
    super()
    this.sheet = ownSheet
    this.sheetVersion = ownSheet.version
    this.slots = rig.slots.map((slot) => new Slot(slot, this.arrange))
    this.order = rig.order
    this.arrange()
  }

  get name(): string {
    return this.rig.name
  }

  getSlot(name: string): Slot | null {
    return this.slots.find((slot) => slot.name === name) ?? null
  }

  /** Draws the same skeleton with another picture sheet; null goes back to its own. */
  replaceTexture(texture: Texture | null): void {
    this.sheet = texture ? this.ownSheet.withTexture(texture) : this.ownSheet
    this.undress()
  }

  /** As it was built: for the next one who takes it from a pool. */
  reset(): void {
    this.updateLock = false
    this.animation.timeScale = 1
    for (const slot of this.slots) if (slot.isLive) slot.displayList = []
    if (this.sheet !== this.ownSheet) this.replaceTexture(null)
  }

  dispose(): void {
    this.animation.stop()
    for (const slot of this.slots) if (slot.isLive) slot.displayList = []
    this.display.parent?.removeChild(this.display)
  }

  advance(seconds: number): void {
    if (this.updateLock) return
    if (this.sheetVersion !== this.sheet.version) this.undress()
    this.animation.advance(seconds)
  }

  /** The pose is worked out when it is drawn; live objects have to be in their places before that. */
  moved(): void {
    this.posed = false
    if (this.hasLive) this.pose()
    else this.sprites[0].moved()
  }

  private undress(): void {
    this.sheetVersion = this.sheet.version
    this.dressed = false
    for (const slot of this.slots) slot.undress()
    this.moved()
  }

  private newSprites(): MovieSprites {
    return new MovieSprites(() => this.pose())
  }

  /** Pictures that follow each other are drawn together; live objects stand between them. */
  private readonly arrange = (): void => {
    const { display, slots, sprites } = this
    this.hasLive = slots.some((slot) => slot.isLive)
    this.dressed = false
    const runs: Slot[][] = [[]]
    const parts: DisplayContainer['children'][number][] = [sprites[0]]
    for (const index of this.order) {
      const slot = slots[index]
      if (slot.isLive) {
        runs.push([])
        sprites[runs.length - 1] ??= this.newSprites()
        parts.push(slot.carrier, sprites[runs.length - 1])
      }
      // Also a slot with a live object may show one of its own pictures at other times.
      runs.at(-1)!.push(slot)
    }
    runs.forEach((run, i) => {
      sprites[i].quads = run.map((slot) => slot.quad)
    })
    for (const child of [...display.children]) if (!parts.includes(child)) display.removeChild(child)
    parts.forEach((part, i) => {
      display.addChildAt(part, i)
    })
    this.moved()
  }

  private pose(): void {
    if (this.posed) return
    this.posed = true
    const { slots, posedFor } = this
    const { action, frame } = this.animation
    if (action) this.takeOrder(action, frame)
    if (action && posedFor === action && this.dressed && !this.hasLive)
      for (const i of action.movingSlots) this.placeSlot(slots[i], action, i, frame)
    else for (let i = 0; i < slots.length; i++) this.placeSlot(slots[i], action, i, frame)
    this.posedFor = action
    this.dressed = true
    if (this.hasLive) for (const sprites of this.sprites) sprites.moved()
  }

  private takeOrder({ orders }: Action, frame: number): void {
    const order = orders.findLast((each) => each.frame <= frame)?.slots ?? this.rig.order
    if (order === this.order) return
    this.order = order
    this.arrange()
    this.posed = true
  }

  private placeSlot(slot: Slot, action: Action | null, index: number, frame: number): void {
    const { rig, quad } = slot
    const { pose } = action ?? this.rig
    const moves = action?.slotMoves[index]
    const show = moves?.show ? moves.show.at(frame) : rig.show
    const alpha = moves?.alpha ? moves.alpha.at(frame) : rig.alpha
    slot.index = show
    if (this.hasLive && slot.isLive) {
      slot.showLive()
      this.carry(slot, alpha, pose.at(frame))
      if (slot.display) {
        quad.alpha = 0
        return
      }
    }
    // Dressed even while it cannot be seen, so that the batches need not change when it appears.
    quad.alpha = slot.dress(this.sheet) && alpha > 0 ? alpha : 0
    if (!quad.alpha) return
    const colour = moves?.colour ? moves.colour.at(frame) : rig.colour
    quad.tint = ((colour & 255) << 16) | (colour & 0xff00) | (colour >> 16)
    const places = pose.at(frame)
    const { place } = rig.displays[show]
    const at = rig.bone * 6
    const a = places[at]
    const b = places[at + 1]
    const c = places[at + 2]
    const d = places[at + 3]
    const out = quad.place
    out.a = place.a * a + place.b * c
    out.b = place.a * b + place.b * d
    out.c = place.c * a + place.d * c
    out.d = place.c * b + place.d * d
    out.tx = place.tx * a + place.ty * c + places[at + 4]
    out.ty = place.tx * b + place.ty * d + places[at + 5]
  }

  private carry({ carrier, rig }: Slot, alpha: number, places: Float32Array): void {
    const [a, b, c, d, tx, ty] = places.subarray(rig.bone * 6, rig.bone * 6 + 6)
    carried.setTo(a, b, c, d, tx, ty)
    carrier.matrix = carried
    carrier.alpha = alpha
  }
}

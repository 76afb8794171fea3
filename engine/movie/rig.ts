/*
 * Turns the armature data of a skeleton file into a form that can be played quickly: names become
 * indexes, left out values get their defaults, and key lists become tracks. Bones are resolved
 * first, then slots, then the actions that refer to both. Each action works out in advance which
 * bones and slots can change, so that players may pass over the rest. A name that cannot be found
 * throws and stops the whole figure from being built.
 */
import { Matrix } from '../display/geometry'
import type {
  AnimationData,
  ArmatureData,
  BoneData,
  BoneTrack,
  DisplayData,
  Placement,
  SlotData,
} from './format'
import type { Timeline } from './playhead'
import { Pose } from './pose'
import { ColourTrack, Track } from './track'

/** A figure as its file describes it, made ready for playing and shared by all who play it. */
export class Rig {
  readonly name: string
  readonly bones: RigBone[]
  readonly slots: RigSlot[]
  readonly actions: Map<string, Action>
  /** Slots from bottom to top, unless an animation orders them otherwise. */
  readonly order: readonly number[]
  /** While it plays nothing. */
  readonly pose: Pose

  constructor(
    data: ArmatureData,
    readonly frameRate: number,
  ) {
    this.name = data.name
    const boneNames = data.bones.map((bone) => bone.name)
    // Looks for the parent only among the bones before this one. `Pose` places bones in index
    // order and reads the parent's finished numbers, so a parent that stands later must be
    // refused. With body and arm, arm gets parent 0 and body, without a parent, gets -1.
    this.bones = data.bones.map((bone, i) => new RigBone(bone, findName(boneNames.slice(0, i), bone.parent)))
    this.pose = new Pose(this.bones, null)
    this.slots = data.slots.map((slot) => new RigSlot(slot, findName(boneNames, slot.bone)))
    this.order = [...this.slots.keys()]
    const actions = data.animations.map((each) => new Action(each, this.bones, boneNames, this.slots))
    this.actions = new Map(actions.map((action) => [action.name, action]))
  }

  /** An unknown name gives the first animation. */
  action(name: string | undefined): Action | undefined {
    // A Map keeps the order of insertion, so the first value is the file's first animation. The
    // result is undefined only when the figure has none.
    return this.actions.get(name ?? '') ?? this.actions.values().next().value
  }
}

export class RigBone {
  readonly x: number
  readonly y: number
  readonly rotation: number
  readonly scaleX: number
  readonly scaleY: number

  constructor(
    { x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1 }: BoneData,
    readonly parent: number,
  ) {
    this.x = x
    this.y = y
    this.rotation = rotation
    this.scaleX = scaleX
    this.scaleY = scaleY
  }
}

export class RigSlot {
  readonly name: string
  readonly displays: readonly RigDisplay[]
  readonly show: number
  readonly alpha: number
  readonly colour: number
  readonly adds: boolean

  constructor(
    { name, displays, show = 0, alpha = 1, colour = 0xffffff, blend }: SlotData,
    readonly bone: number,
  ) {
    this.name = name
    this.displays = displays.map((display) => new RigDisplay(display))
    this.show = show
    this.alpha = alpha
    this.colour = colour
    this.adds = blend === 'add'
  }
}

export class RigDisplay {
  readonly picture: string
  readonly pivotX: number
  readonly pivotY: number
  /** Places the picture in its bone. */
  readonly place: Matrix

  constructor(data: DisplayData) {
    this.picture = data.picture
    ;[this.pivotX, this.pivotY] = data.pivot ?? [0.5, 0.5]
    this.place = placementMatrix(data)
  }
}

/** One animation. Bones and slots that it leaves alone have no moves. */
export class Action implements Timeline {
  readonly name: string
  readonly duration: number
  readonly times: number
  readonly events: [number, string][]
  readonly boneMoves: (BoneMoves | null)[]
  readonly slotMoves: (SlotMoves | null)[]
  /** Bones whose place changes, by their own moves or their parents'. */
  readonly movingBones: number[] = []
  /** Slots that look or lie otherwise from frame to frame. */
  readonly movingSlots: number[] = []
  readonly orders: { frame: number; slots: number[] }[]
  /** Nothing changes from frame to frame. */
  readonly still: boolean
  readonly pose: Pose

  constructor(data: AnimationData, bones: RigBone[], boneNames: string[], slots: RigSlot[]) {
    this.name = data.name
    // The action is handed over before its moves are filled in. That works because `Pose` only
    // stores it here and reads `boneMoves` when a frame is asked for.
    this.pose = new Pose(bones, this)
    // At least 1, because the playhead divides by the duration to count passes.
    this.duration = Math.max(1, data.duration || 0)
    this.times = data.times || 0
    this.events = data.events ?? []
    this.boneMoves = bones.map(() => null)
    // The moves lie at the index of their bone; a second track for the same bone replaces the
    // first.
    for (const track of data.bones ?? [])
      this.boneMoves[findName(boneNames, track.bone)] = new BoneMoves(track)
    const slotNames = slots.map((slot) => slot.name)
    this.slotMoves = slots.map(() => null)
    // Display indexes are forced to step, since a value between two indexes would name no display.
    for (const { slot, show, alpha, colour } of data.slots ?? [])
      this.slotMoves[findName(slotNames, slot)] = {
        show: Track.from(show?.map(([frame, index]) => [frame, index, 'step'])),
        alpha: Track.from(alpha),
        colour: ColourTrack.from(colour),
      }
    // Slots that the key does not name go to the bottom in the file's order. With slots 0, 1, 2
    // and only 0 named, the result is 1, 2, 0, so no slot drops out of the drawing.
    this.orders = (data.order ?? []).map(([frame, names]) => {
      const named = names.map((name) => findName(slotNames, name))
      return { frame, slots: [...[...slots.keys()].filter((slot) => !named.includes(slot)), ...named] }
    })
    // One pass is enough because parents come first: a moving parent is already in the list when
    // its child is looked at. The list is ascending too, which `Pose` needs to place parents
    // before children.
    bones.forEach(({ parent }, i) => {
      if (this.boneMoves[i] || this.movingBones.includes(parent)) this.movingBones.push(i)
    })
    slots.forEach(({ bone }, i) => {
      if (this.slotMoves[i] || this.movingBones.includes(bone)) this.movingSlots.push(i)
    })
    // Named events do not count: a still action can have them, so its time must go on running.
    this.still = !this.movingBones.length && !this.slotMoves.some(Boolean) && !this.orders.length
  }
}

/**
 * Offsets to one bone's resting placement; a null track leaves that value as it rests.
 */
class BoneMoves {
  readonly x: Track | null
  readonly y: Track | null
  readonly rotation: Track | null
  readonly scaleX: Track | null
  readonly scaleY: Track | null

  constructor({ x, y, rotation, scaleX, scaleY }: BoneTrack) {
    this.x = Track.from(x)
    this.y = Track.from(y)
    this.rotation = Track.from(rotation)
    this.scaleX = Track.from(scaleX)
    this.scaleY = Track.from(scaleY)
  }
}

interface SlotMoves {
  show: Track | null
  alpha: Track | null
  colour: ColourTrack | null
}

function placementMatrix({ x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1 }: Placement): Matrix {
  const angle = (rotation * Math.PI) / 180
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)]
  // The same layout as in `Pose`: rotation 90 with `scaleX` 2 gives about 0, 2, -1, 0, so the
  // picture's x axis points down at twice its length.
  return new Matrix(cos * scaleX, sin * scaleX, -sin * scaleY, cos * scaleY, x, y)
}

/** -1 when no name is asked for; a name that is not there makes the file unusable. */
function findName(names: string[], name: string | undefined): number {
  if (name === undefined) return -1
  const at = names.indexOf(name)
  if (at < 0) throw new Error(`there is no "${name}" before it is used`)
  return at
}

import type { Action, RigBone } from './rig'

const radians = Math.PI / 180

/**
 * Where the bones of a figure are at one moment of an animation. All who play it share this: dozens of equal movies begin
 * with the same blow, and go on in step.
 */
export class Pose {
  /** Bones placed in the figure: six numbers for each. */
  private readonly places: Float32Array
  private frame = Number.NaN

  constructor(
    private readonly bones: readonly RigBone[],
    /** Without one they rest. */
    private readonly action: Action | null,
  ) {
    this.places = new Float32Array(bones.length * 6)
  }

  /** Good until somebody asks for another frame. */
  at(frame: number): Float32Array {
    if (frame === this.frame) return this.places
    const { bones, action } = this
    if (action && !Number.isNaN(this.frame)) for (const i of action.movingBones) this.placeBone(i, frame)
    else for (let i = 0; i < bones.length; i++) this.placeBone(i, frame)
    this.frame = frame
    return this.places
  }

  private placeBone(index: number, frame: number): void {
    const { places } = this
    const bone = this.bones[index]
    let { x, y, rotation, scaleX, scaleY } = bone
    const moves = this.action?.boneMoves[index]
    if (moves) {
      if (moves.x) x += moves.x.at(frame)
      if (moves.y) y += moves.y.at(frame)
      if (moves.rotation) rotation += moves.rotation.at(frame)
      if (moves.scaleX) scaleX *= moves.scaleX.at(frame)
      if (moves.scaleY) scaleY *= moves.scaleY.at(frame)
    }
    const cos = rotation ? Math.cos(rotation * radians) : 1
    const sin = rotation ? Math.sin(rotation * radians) : 0
    const a = cos * scaleX
    const b = sin * scaleX
    const c = -sin * scaleY
    const d = cos * scaleY
    const at = index * 6
    if (bone.parent < 0) {
      places[at] = a
      places[at + 1] = b
      places[at + 2] = c
      places[at + 3] = d
      places[at + 4] = x
      places[at + 5] = y
      return
    }
    const up = bone.parent * 6
    const pa = places[up]
    const pb = places[up + 1]
    const pc = places[up + 2]
    const pd = places[up + 3]
    places[at] = a * pa + b * pc
    places[at + 1] = a * pb + b * pd
    places[at + 2] = c * pa + d * pc
    places[at + 3] = c * pb + d * pd
    places[at + 4] = x * pa + y * pc + places[up + 4]
    places[at + 5] = x * pb + y * pd + places[up + 5]
  }
}

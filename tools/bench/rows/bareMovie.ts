import { Container, Matrix, Sprite, type Texture } from 'pixi.js'
import type { Action, Rig } from '../../../engine/movie/rig'

const radians = Math.PI / 180

/** What a slot shows: the cut from the movie's sheet, and where its origin lies in it. */
export interface Look {
  texture: Texture
  anchorX: number
  anchorY: number
}

interface Part {
  sprite: Sprite
  /** What the bone moves: the sprite, or a container in which it stands aside. */
  node: Container
  bone: number
  slot: number
}

/**
 * A skeletal movie as a program on bare PixiJS would play it: each bone with its picture is a sprite, and only what an animation
 * moves is touched. That suits figures whose parts all hang from a resting root, as those of fights do.
 */
export class BareMovie {
  readonly root = new Container()
  private readonly parts: Part[]
  /** Where each bone is while no animation moves it. */
  private readonly rests: { x: number; y: number; rotation: number; scaleX: number; scaleY: number }[]
  private action: Action | null = null
  private moving: Part[] = []

  constructor(
    rig: Rig,
    /** By slot and by the number of the picture in it. */
    private readonly looks: Look[][],
  ) {
    this.rests = rig.bones.map((bone) => {
      const root = rig.bones[bone.parent]
      if (!root) return bone
      const isPlain = root.parent < 0 && !root.rotation && root.scaleX === 1 && root.scaleY === 1
      const rests = [...rig.actions.values()].every(({ boneMoves }) => !boneMoves[bone.parent])
      if (!isPlain || !rests) throw new Error(`${rig.name} has parts that hang from turned or moving ones`)
      return { ...bone, x: bone.x + root.x, y: bone.y + root.y }
    })
    this.parts = rig.slots.map(({ bone, adds, alpha, show, displays }, slot) => {
      const { a, b, c, d, tx, ty } = displays[0].place
      const place = new Matrix(a, b, c, d, tx, ty)
      const sprite = new Sprite()
      const stands = !place.equals(Matrix.IDENTITY)
      const node = this.root.addChild(stands ? new Container({ children: [sprite] }) : sprite)
      if (stands) sprite.setFromMatrix(place)
      sprite.blendMode = adds ? 'add' : 'normal'
      sprite.alpha = alpha
      this.dress(sprite, slot, show)
      return { sprite, node, bone, slot }
    })
  }

  pose(action: Action, frame: number): void {
    if (action !== this.action) this.begin(action)
    for (const { sprite, node, bone, slot } of this.moving) {
      const moves = action.boneMoves[bone]
      if (moves) {
        const { x, y, rotation, scaleX, scaleY } = this.rests[bone]
        if (moves.x || moves.y)
          node.position.set(x + (moves.x?.at(frame) ?? 0), y + (moves.y?.at(frame) ?? 0))
        if (moves.rotation) node.rotation = (rotation + moves.rotation.at(frame)) * radians
        if (moves.scaleX || moves.scaleY)
          node.scale.set(scaleX * (moves.scaleX?.at(frame) ?? 1), scaleY * (moves.scaleY?.at(frame) ?? 1))
      }
      const looks = action.slotMoves[slot]
      if (!looks) continue
      if (looks.show) this.dress(sprite, slot, looks.show.at(frame))
      if (looks.alpha) sprite.alpha = looks.alpha.at(frame)
      if (looks.colour) sprite.tint = looks.colour.at(frame)
    }
  }

  private begin(action: Action): void {
    this.action = action
    this.moving = this.parts.filter(({ bone, slot }) => action.boneMoves[bone] || action.slotMoves[slot])
    for (const { node, bone } of this.parts) {
      const { x, y, rotation, scaleX, scaleY } = this.rests[bone]
      node.position.set(x, y)
      node.rotation = rotation * radians
      node.scale.set(scaleX, scaleY)
    }
  }

  private dress(sprite: Sprite, slot: number, show: number): void {
    const look = this.looks[slot][show]
    if (!look || sprite.texture === look.texture) return
    sprite.texture = look.texture
    sprite.anchor.set(look.anchorX, look.anchorY)
  }
}

import { Texture as PixiTexture, Sprite } from 'pixi.js'
import { DisplayContainer } from '../../../engine/display/displayContainer'
import { DisplayObject } from '../../../engine/display/displayObject'
import { newTestStage, plainTexture } from '../../../engine/display/testStage'
import { Bitmap } from '../../../engine/ui/image'
import type { Contest } from '../rows'
import { bareScene, finish } from './pictures'

const HEADS = 25
const PARTS = 50
const LAYERS = 7
const PROPERTIES = ['x', 'y', 'scaleX', 'scaleY', 'rotation', 'alpha', 'visible'] as const

/** Catches all writes to a part and passes them on with those of its head, as the battle's shared layers do. */
class Part {
  x = 0
  y = 0
  scaleX = 1
  scaleY = 1
  rotation = 0
  alpha = 1
  visible = true

  constructor(
    readonly object: DisplayObject,
    readonly head: number,
    readonly index: number,
    readonly offsets: { x: number; y: number },
  ) {
    ;(object as Intercepted).part = this
    Object.defineProperties(object, accessors)
  }
}

type Intercepted = DisplayObject & { part: Part }

// The same functions for all objects: the browser then keeps them in one shape, and their fields quick to reach.
const accessors = Object.fromEntries(
  PROPERTIES.map((name) => {
    const set = Object.getOwnPropertyDescriptor(DisplayObject.prototype, name)!.set!
    const descriptor: PropertyDescriptor & ThisType<Intercepted> = {
      configurable: true,
      get() {
        return this.part[name]
      },
      set(value) {
        ;(this.part as any)[name] = value
        set.call(this, name === 'x' || name === 'y' ? value + this.part.offsets[name] : value)
      },
    }
    return [name, descriptor]
  }),
)

export async function setup(): Promise<Contest> {
  const stage = await newTestStage()
  const scene = await bareScene()
  const texture = plainTexture('#f00', 4)
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = 4
  const picture = PixiTexture.from(canvas)

  const layers = Array.from({ length: LAYERS }, () => stage.root.addChild(new DisplayContainer()))
  const sorted: Part[][] = layers.map(() => [])
  const parts: Part[] = []
  for (let head = 0; head < HEADS; head++) {
    const offsets = { x: head * 20, y: head * 40 }
    for (let index = 0; index < PARTS; index++) {
      const part = new Part(layers[index % LAYERS].addChild(new Bitmap(texture)), head, index, offsets)
      sorted[index % LAYERS].push(part)
      parts.push(part)
    }
  }
  const sprites = parts.map(() => scene.root.addChild(new Sprite(picture)))
  let frame = 0

  return {
    ours() {
      frame++
      for (let i = 0; i < parts.length; i++) {
        const { object } = parts[i]
        object.x = (i + frame) % 100
        object.y = (i * 3 + frame) % 100
        object.scaleX = object.scaleY = 1 + (frame % 10) / 10
        object.rotation = frame
        object.alpha = 0.5 + (frame % 10) / 20
      }
      layers.forEach((layer, at) => {
        sorted[at].sort((a, b) => a.index - b.index || a.head - b.head)
        for (let i = 0; i < sorted[at].length; i++) layer.setChildIndex(sorted[at][i].object, i)
      })
      stage.render()
      finish(stage.canvas)
    },
    reference() {
      frame++
      for (let i = 0; i < sprites.length; i++) {
        const sprite = sprites[i]
        sprite.x = (i + frame) % 100
        sprite.y = (i * 3 + frame) % 100
        sprite.scale.set(1 + (frame % 10) / 10)
        sprite.angle = frame
        sprite.alpha = 0.5 + (frame % 10) / 20
      }
      scene.draw()
    },
    dispose() {
      stage.dispose()
      scene.dispose()
    },
  }
}

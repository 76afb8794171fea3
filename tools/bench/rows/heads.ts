import { Container, Texture as PixiTexture, Sprite } from 'pixi.js'
import { DisplayContainer } from '../../../engine/display/displayContainer'
import { DisplayObject } from '../../../engine/display/displayObject'
import { newTestStage, plainTexture } from '../../../engine/display/testStage'
import { Bitmap } from '../../../engine/ui/image'
import type { Contest } from '../rows'
import { bareScene, withoutFilling } from './pictures'

const HEADS = 25
const PARTS = 50
const LAYERS = 7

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

function byDepth(a: DisplayObject, b: DisplayObject): number {
  const [one, other] = [(a as Intercepted).part, (b as Intercepted).part]
  return one.index - other.index || one.head - other.head
}

function setter<K extends keyof DisplayObject>(name: K) {
  let holder = DisplayObject.prototype
  while (!Object.hasOwn(holder, name)) holder = Object.getPrototypeOf(holder)
  const { set } = Object.getOwnPropertyDescriptor(holder, name)!
  return set as (this: DisplayObject, value: DisplayObject[K]) => void
}
const setX = setter('x')
const setY = setter('y')
const setScaleX = setter('scaleX')
const setScaleY = setter('scaleY')
const setRotation = setter('rotation')
const setAlpha = setter('alpha')
const setVisible = setter('visible')

// The same functions for all objects: the browser then keeps them in one shape, and their fields quick to reach.
const accessors = Object.getOwnPropertyDescriptors({
  get x() {
    return this.part.x
  },
  set x(value) {
    this.part.x = value
    setX.call(this, value + this.part.offsets.x)
  },
  get y() {
    return this.part.y
  },
  set y(value) {
    this.part.y = value
    setY.call(this, value + this.part.offsets.y)
  },
  get scaleX() {
    return this.part.scaleX
  },
  set scaleX(value) {
    this.part.scaleX = value
    setScaleX.call(this, value)
  },
  get scaleY() {
    return this.part.scaleY
  },
  set scaleY(value) {
    this.part.scaleY = value
    setScaleY.call(this, value)
  },
  get rotation() {
    return this.part.rotation
  },
  set rotation(value) {
    this.part.rotation = value
    setRotation.call(this, value)
  },
  get alpha() {
    return this.part.alpha
  },
  set alpha(value) {
    this.part.alpha = value
    setAlpha.call(this, value)
  },
  get visible() {
    return this.part.visible
  },
  set visible(value) {
    this.part.visible = value
    setVisible.call(this, value)
  },
} as Intercepted)

export async function setup(): Promise<Contest> {
  const stage = await newTestStage()
  withoutFilling(stage.canvas)
  const scene = await bareScene()
  const texture = plainTexture('#f00', 4)
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = 4
  const picture = PixiTexture.from(canvas)

  const layers = Array.from({ length: LAYERS }, () => stage.root.addChild(new DisplayContainer()))
  const parts: Part[] = []
  for (let head = 0; head < HEADS; head++) {
    const offsets = { x: head * 20, y: head * 40 }
    for (let index = 0; index < PARTS; index++) {
      const part = new Part(layers[index % LAYERS].addChild(new Bitmap(texture)), head, index, offsets)
      parts.push(part)
    }
  }
  const bareLayers = layers.map(() => scene.root.addChild(new Container()))
  const sprites = parts.map(({ index }) => bareLayers[index % LAYERS].addChild(new Sprite(picture)))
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
      for (const layer of layers) layer.sortChildren(byDepth)
      stage.render()
    },
    reference() {
      frame++
      for (let i = 0; i < sprites.length; i++) {
        const sprite = sprites[i]
        sprite.x = (i + frame) % 100
        sprite.y = (i * 3 + frame) % 100
        sprite.scale.x = sprite.scale.y = 1 + (frame % 10) / 10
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

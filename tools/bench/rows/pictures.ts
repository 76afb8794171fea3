import { Container, Texture as PixiTexture, Sprite, WebGLRenderer } from 'pixi.js'
import { newTestStage, plainTexture } from '../../../engine/display/testStage'
import { Bitmap } from '../../../engine/ui/image'
import type { Contest } from '../rows'

const COUNT = 5000

/**
 * Leaves out the graphics card's own work. It is the same on both sides, and where the processor has to do it, it hides
 * what is compared. The calls stay, since not all need as many.
 */
export function withoutFilling(canvas: HTMLCanvasElement): void {
  const gl = canvas.getContext('webgl2')!
  const draw = gl.drawElements.bind(gl)
  gl.drawElements = (mode, _count, type, offset) => draw(mode, 0, type, offset)
}

/** Bare PixiJS on a canvas like the stage's. */
export async function bareScene(): Promise<{ root: Container; draw(): void; dispose(): void }> {
  const renderer = new WebGLRenderer()
  await renderer.init({ width: 750, height: 1334 })
  withoutFilling(renderer.canvas)
  const root = new Container()
  return {
    root,
    draw: () => renderer.render({ container: root }),
    dispose: () => renderer.destroy({ removeView: true }),
  }
}

export async function setup(): Promise<Contest> {
  const stage = await newTestStage()
  withoutFilling(stage.canvas)
  const scene = await bareScene()
  const texture = plainTexture('#f00', 4)
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = 4
  const picture = PixiTexture.from(canvas)
  const pictures = Array.from({ length: COUNT }, () => stage.root.addChild(new Bitmap(texture)))
  const sprites = Array.from({ length: COUNT }, () => scene.root.addChild(new Sprite(picture)))
  let frame = 0
  const x = (i: number) => ((i * 37 + frame) % 750) + 0.5
  const y = (i: number) => (i * 91 + frame * 2) % 1334
  return {
    ours() {
      frame++
      for (let i = 0; i < COUNT; i++) {
        pictures[i].x = x(i)
        pictures[i].y = y(i)
        pictures[i].rotation = frame
      }
      stage.render()
    },
    reference() {
      frame++
      for (let i = 0; i < COUNT; i++) {
        sprites[i].x = x(i)
        sprites[i].y = y(i)
        sprites[i].angle = frame
      }
      scene.draw()
    },
    dispose() {
      stage.dispose()
      scene.dispose()
    },
  }
}

/*
 * Gives browser tests a stage of known size, single-coloured pictures and a way to read a drawn
 * pixel. The stage has its own host element, which goes when the stage is disposed of.
 */
import { Stage } from './stage'
import { Texture } from './texture'
import { drawToScreen } from './undrawn'

/** A stage of 750 × 1334 on the test page, one pixel each. */
export async function newTestStage(): Promise<Stage> {
  const host = document.createElement('div')
  host.style.cssText = 'position:fixed;left:0;top:0;width:750px;height:1334px'
  document.body.appendChild(host)
  const stage = await Stage.create({ host })
  // Taken off the instance before it is replaced, hence the call with the stage as `this`.
  const { dispose } = stage
  stage.dispose = () => {
    dispose.call(stage)
    host.remove()
  }
  return stage
}

/** The drawn stage's colour there, as 0xrrggbb. */
export function colourAt(stage: Stage, x: number, y: number): number {
  drawToScreen()
  // Copied in the same turn as the drawing, since a WebGL canvas may lose its content once the
  // page has shown it.
  stage.render()
  const copy = document.createElement('canvas')
  copy.width = copy.height = 1
  const pen = copy.getContext('2d')!
  pen.drawImage(stage.canvas, Math.floor(x), Math.floor(y), 1, 1, 0, 0, 1, 1)
  const [red, green, blue] = pen.getImageData(0, 0, 1, 1).data
  // 255, 128, 0 gives 0xff8000.
  return (red << 16) | (green << 8) | blue
}

/** A picture of one colour. */
export function plainTexture(colour: string, width = 10, height = width): Texture {
  const canvas = document.createElement('canvas')
  canvas.width = width
  canvas.height = height
  const pen = canvas.getContext('2d')!
  pen.fillStyle = colour
  pen.fillRect(0, 0, width, height)
  return Texture.fromImage(canvas)
}

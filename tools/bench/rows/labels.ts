/*
 * Compares the engine's Label with the Text of PixiJS when 300 texts change at once. Both sides
 * use the same grid and draw their words from one shared counter, each in a renderer of its own. A
 * run sets and measures the texts, draws them once and then waits for the graphics card, so that
 * its work counts too.
 */
import { Container, Text, WebGLRenderer } from 'pixi.js'
import { newTestStage } from '../../../engine/display/testStage'
import { Label } from '../../../engine/text/label'
import type { Contest } from '../rows'

const COUNT = 300

/** Waits until everything is drawn, which goes on after the calls return. */
function finish(canvas: HTMLCanvasElement): void {
  // A canvas hands back the context it already has when asked for the same type, so this is the
  // renderer's own. Reading a pixel blocks until the drawing commands before it are done.
  const gl = canvas.getContext('webgl2')!
  gl.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, new Uint8Array(4))
}

/** New words each time, measured at once and drawn in the next frame, as a screen does that opens. */
export async function setup(): Promise<Contest> {
  const stage = await newTestStage()
  const renderer = new WebGLRenderer()
  await renderer.init({ width: 750, height: 1334, antialias: devicePixelRatio < 2 })
  const root = new Container()
  const style = { fontSize: 24, fill: 0xffffff, fontFamily: 'sans-serif', stroke: { color: 0, width: 2 } }
  const labels = Array.from({ length: COUNT }, () => stage.root.addChild(new Label()))
  const texts = Array.from({ length: COUNT }, () => root.addChild(new Text({ text: '', style })))
  const place = (object: { x: number; y: number }, i: number) => {
    // Five columns of 150 fill the width of 750, and 60 rows of 22 take 1320 of the 1334 in
    // height. Label 7 stands at x 300, y 22.
    object.x = (i % 5) * 150
    object.y = Math.floor(i / 5) * 22
  }
  labels.forEach((label, i) => {
    Object.assign(label, { size: 24, stroke: 1, strokeColor: 0 })
    place(label, i)
  })
  texts.forEach(place)
  let round = 0
  let widest = 0
  // Either side raises round before it asks for words, so no text comes twice: round 1 gives 300
  // to 599, round 2 gives 600 to 899.
  const words = (i: number) => `战力 ${round * COUNT + i}`
  return {
    ours() {
      round++
      labels.forEach((label, i) => {
        label.text = words(i)
        widest = Math.max(widest, label.width)
      })
      stage.render()
      finish(stage.canvas)
    },
    reference() {
      round++
      texts.forEach((text, i) => {
        text.text = words(i)
        widest = Math.max(widest, text.width)
      })
      renderer.render({ container: root })
      finish(renderer.canvas)
    },
    dispose() {
      stage.dispose()
      renderer.destroy({ removeView: true })
    },
  }
}

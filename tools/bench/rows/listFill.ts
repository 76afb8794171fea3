import { ScrollBox } from '@pixi/ui'
import { Container, Texture as PixiTexture, Sprite, Text, WebGLRenderer } from 'pixi.js'
import { newTestStage } from '../../../engine/display/testStage'
import type { Contest } from '../rows'
import { withoutFilling } from './pictures'
import { type Entry, entries, showList } from './scrollFrame'

const FRAMES = 100
/** A quick flick. */
const STEP = 60

/** A list is filled and scrolled through as a player does who looks for somebody. */
export async function setup(): Promise<Contest> {
  const data = entries(1000)
  const stage = await newTestStage()
  withoutFilling(stage.canvas)
  const renderer = new WebGLRenderer()
  await renderer.init({ width: 750, height: 1334 })
  withoutFilling(renderer.canvas)
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = 60
  canvas.getContext('2d')!.fillRect(0, 0, 60, 60)
  const picture = PixiTexture.from(canvas)

  // Sizes and places repeat those of Row in scrollFrame.ts, and have to change together with them.
  const row = ({ name, power }: Entry) => {
    const title = new Text({ text: name, style: { fontSize: 24, fill: 0xffffff }, x: 80, y: 8 })
    const detail = new Text({ text: power, style: { fontSize: 20, fill: 0xffffff }, x: 80, y: 40 })
    const made = new Container()
    made.addChild(Object.assign(new Sprite(picture), { x: 5, y: 5 }), title, detail)
    return made
  }

  return {
    ours() {
      const list = showList(stage, data)
      for (let i = 1; i <= FRAMES; i++) {
        // No wrapping is needed: the last step stands at 6000, while 1000 rows of 70 less the page
        // of 1200 leave 68800 to scroll.
        list.scrollV = i * STEP
        stage.render()
      }
      stage.root.removeChildren()
    },
    reference() {
      // All 1000 rows are made here, inside the measured time, though only the first hundred or so
      // come into sight.
      const box = new ScrollBox({ width: 700, height: 1200, items: data.map(row), disableEasing: true })
      renderer.render({ container: box })
      for (let i = 1; i <= FRAMES; i++) {
        box.scrollToPosition({ y: i * STEP })
        // What its own ticker would do before the next frame.
        ;(box as unknown as { update(): void }).update()
        renderer.render({ container: box })
      }
      // The rows go with the box, but the texture isn't destroyed, as the next run's sprites share
      // it.
      box.destroy({ children: true })
    },
    dispose() {
      stage.dispose()
      renderer.destroy({ removeView: true })
    },
  }
}

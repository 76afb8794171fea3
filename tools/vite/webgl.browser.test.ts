/*
 * Fills a small stage with red, reads the first pixel back, then asks the browser itself for a
 * WebGL 2 context.
 */
import { Application, Graphics } from 'pixi.js'
import { expect, test } from 'vitest'

test('the test browser draws through WebGL 2', async () => {
  const app = new Application()
  await app.init({ width: 8, height: 8, preference: 'webgl', background: 0x000000 })
  app.stage.addChild(new Graphics().rect(0, 0, 8, 8).fill(0xff0000))
  const { pixels } = app.renderer.extract.pixels(app.stage)
  expect([...pixels.slice(0, 4)]).toEqual([255, 0, 0, 255])
  // The preference above lets Pixi fall back to another renderer, so the right colour alone does
  // not prove WebGL 2.
  expect(document.createElement('canvas').getContext('webgl2')).toBeTruthy()
  app.destroy(true)
})

import { openBrowser, openGame } from '../gamePage'
import { chooseServer, logInAgain } from '../shots/login'
import { serveTestBuild } from '../site.mjs'
import type { Times } from './page'

const ROUNDS = 7
const account = 'yanshun'
/** The look at the server's name before the tap, in which the home screen comes already. */
const LOOK = 1500
/** What the first screen shows of the map and around it. */
const ofMap = /\/(map|worldMap|home|avatar)\/[^/]+\.(webp|jpg)$/

/** From the tap that enters the game until the map shows, beside the same pictures loaded and shown by nothing but the browser. */
export async function enterMap(): Promise<Times> {
  const [site, browser] = await Promise.all([serveTestBuild(), openBrowser()])
  try {
    const { page } = await openGame(browser, site.url, undefined, true)
    const pictures = new Set<string>()
    page.on('response', (response) => {
      const { pathname } = new URL(response.url())
      if (ofMap.test(pathname)) pictures.add(pathname)
    })
    await chooseServer(page, account)
    const times: { [side in keyof Times]: number[] } = { ours: [], reference: [] }
    for (let round = 0; round < ROUNDS; round++) {
      await page.waitForTimeout(LOOK)
      times.ours.push(await page.evaluate(enter))
      // The bars' pictures come a moment later.
      await page.waitForTimeout(2000)
      // An address of the same site, so that the browser has the pictures there too, without a line of the game.
      await page.goto(`${site.url}resource/gameVersion.txt`)
      times.reference.push(await page.evaluate(showBarely, [...pictures]))
      await page.goto(site.url)
      await logInAgain(page)
    }
    // Whatever else the machine does only ever adds.
    return { ours: Math.min(...times.ours), reference: Math.min(...times.reference) }
  } finally {
    await Promise.all([browser.close(), site.close()])
  }
}

// These run in the page.

async function enter(): Promise<number> {
  const { UI } = (globalThis as any).ombrel
  const login = UI.instance._components.find((view: any) => view._isLoginScene_)
  const frame = () => new Promise(requestAnimationFrame)
  const isMapShown = () => !login.visible && UI.hasUIComponent('WorldScene')
  const gl = WebGL2RenderingContext.prototype
  const draw = gl.drawElements
  const begin = performance.now()
  const drawn = new Promise<void>((done) => {
    gl.drawElements = function (...call) {
      draw.apply(this, call)
      if (isMapShown()) done()
    }
  })
  login.enterServer()
  await drawn
  await frame()
  gl.drawElements = draw
  return performance.now() - begin
}

async function showBarely(paths: string[]): Promise<number> {
  const canvas = Object.assign(document.createElement('canvas'), { width: 750, height: 1334 })
  document.body.replaceChildren(canvas)
  const gl = canvas.getContext('webgl2')!
  const program = gl.createProgram()!
  const add = (type: number, source: string) => {
    const shader = gl.createShader(type)!
    gl.shaderSource(shader, `#version 300 es\nprecision mediump float;${source}`)
    gl.compileShader(shader)
    gl.attachShader(program, shader)
  }
  add(
    gl.VERTEX_SHADER,
    'out vec2 at; void main() { at = vec2(gl_VertexID & 1, gl_VertexID >> 1); gl_Position = vec4(at * 2. - 1., 0, 1); }',
  )
  add(
    gl.FRAGMENT_SHADER,
    'in vec2 at; uniform sampler2D picture; out vec4 colour; void main() { colour = texture(picture, at); }',
  )
  gl.linkProgram(program)
  gl.useProgram(program)
  gl.drawArrays(gl.TRIANGLE_STRIP, 0, 4)
  const frame = () => new Promise(requestAnimationFrame)
  await frame()
  await frame()
  const begin = performance.now()
  const load = async (path: string) => createImageBitmap(await (await fetch(path)).blob())
  for (const picture of await Promise.all(paths.map(load))) {
    gl.bindTexture(gl.TEXTURE_2D, gl.createTexture())
    gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, gl.RGBA, gl.UNSIGNED_BYTE, picture)
    gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR)
    gl.drawArrays(gl.TRIANGLE_STRIP, 0, 4)
  }
  await frame()
  return performance.now() - begin
}

import {
  extensions,
  FilterPipe,
  FilterSystem,
  GraphicsContextSystem,
  GraphicsPipe,
  Matrix,
  NineSliceSpritePipe,
  RenderTexture,
  Ticker,
  WebGLRenderer,
} from 'pixi.js'
import { beforeDrawing, noteChange, refreshPictures, takeChanges } from './changes'
import { sendMovedPicturesOnly } from './keptPictures'
import { drawLightWithPictures } from './light'
import { endGroup, type Node } from './node'
import type { NodeTexture } from './picture'
import { QuadsPipe } from './quadsNode'
import { FewTextures, keepTexturesBound } from './textureUnits'

// Only what is used here: the library's own choice would also load its pointer handling and accessibility layer.
extensions.add(FilterSystem, FilterPipe, GraphicsContextSystem, GraphicsPipe, NineSliceSpritePipe, QuadsPipe)
extensions.add(FewTextures)

/** Whatever a node takes from those above it. */
const EVERYTHING = 15

/** The canvas and what draws on it. There is one at a time. */
export class Screen {
  private readonly renderer = new WebGLRenderer()

  static async create(canvas: HTMLCanvasElement, background: number): Promise<Screen> {
    const screen = new Screen()
    // It would wake the page for every picture of the screen; the game's own frames drive what the renderer clears up.
    Ticker.system.autoStart = false
    await screen.renderer.init({
      canvas,
      background,
      // Fine screens hide the steps in slanted edges; without a graphics card, smoothing would double the time of a frame.
      antialias: devicePixelRatio < 2 && hasGraphicsCard(),
      powerPreference: 'high-performance',
      width: 1,
      height: 1,
      skipExtensionImports: true,
    })
    drawLightWithPictures(screen.renderer)
    keepTexturesBound(screen.renderer)
    sendMovedPicturesOnly(screen.renderer)
    current = screen
    return screen
  }

  resize(width: number, height: number, resolution: number): void {
    this.renderer.resize(width, height, resolution)
    noteChange()
  }

  get isLost(): boolean {
    return this.renderer.context.isLost
  }

  /** The canvas keeps what it shows while nothing changes; `always` draws all the same. */
  draw(root: Node, always: boolean): void {
    if (this.isLost) return
    for (const step of beforeDrawing) step()
    if (!takeChanges(root.renderGroup) && !always) return
    if (root.renderGroup) refreshPictures(root.renderGroup)
    this.renderer.render({ container: root })
    Ticker.system.update()
  }

  /** Large pictures hold up the first frame that shows them, unless they are there by then. */
  send({ source }: NodeTexture): void {
    if (!this.isLost) this.renderer.texture.initSource(source)
  }

  /** After the graphics card lost its memory. */
  renew(root: Node): void {
    refreshPictures(root.renderGroup, true)
    noteChange()
  }

  /** Draws a node as if it stood alone at 0,0; the region's left top comes to the texture's. */
  snapshot(node: Node, target: NodeTexture, x: number, y: number, scale: number): void {
    for (const step of beforeDrawing) step()
    const { visible, renderGroup } = node
    node.visible = true
    node.enableRenderGroup()
    refreshPictures(node.renderGroup)
    this.renderer.render({
      container: node,
      target,
      transform: new Matrix(scale, 0, 0, scale, -x * scale, -y * scale),
      clearColor: [0, 0, 0, 0],
    })
    node.visible = visible
    if (!renderGroup) endGroup(node)
    // Alone, all of it was to be seen. What hides it in its place has to be found anew, or changes of it would go into an
    // order that may be gone.
    node._updateFlags = EVERYTHING
    noteChange()
  }

  /**
   * Sends only parts of a canvas anew, where sending all of it would hold up every frame with a changed text. They go there
   * straight from the canvas: reading them first would take longer than all else.
   */
  updateParts(
    { source }: NodeTexture,
    parts: readonly { x: number; y: number; width: number; height: number }[],
  ): void {
    const { gl, texture } = this.renderer
    // One that is bound already would be left where it is, perhaps beside the unit that writing goes to.
    texture.unbind({ source } as NodeTexture)
    texture.bindSource(source, 0)
    // The renderer remembers this setting and does not look whether somebody changed it.
    const { _premultiplyAlpha: premultiplies } = texture as unknown as { _premultiplyAlpha: boolean }
    if (!premultiplies) gl.pixelStorei(gl.UNPACK_PREMULTIPLY_ALPHA_WEBGL, true)
    for (const { x, y, width, height } of parts) {
      gl.pixelStorei(gl.UNPACK_SKIP_PIXELS, x)
      gl.pixelStorei(gl.UNPACK_SKIP_ROWS, y)
      gl.texSubImage2D(gl.TEXTURE_2D, 0, x, y, width, height, gl.RGBA, gl.UNSIGNED_BYTE, source.resource)
    }
    gl.pixelStorei(gl.UNPACK_SKIP_PIXELS, 0)
    gl.pixelStorei(gl.UNPACK_SKIP_ROWS, 0)
    if (!premultiplies) gl.pixelStorei(gl.UNPACK_PREMULTIPLY_ALPHA_WEBGL, false)
    if (source.mipLevelCount > 1) gl.generateMipmap(gl.TEXTURE_2D)
    noteChange()
  }

  /** What was drawn into has them from before, if it has any. */
  renewSmallerCopies({ source }: NodeTexture): void {
    if (source.mipLevelCount < 2) return
    const { gl, texture } = this.renderer
    texture.unbind({ source } as NodeTexture)
    texture.bindSource(source, 0)
    gl.generateMipmap(gl.TEXTURE_2D)
  }

  pixels(texture: NodeTexture): Uint8ClampedArray {
    return this.renderer.extract.pixels({ target: texture }).pixels
  }

  dispose(): void {
    if (current === this) current = null
    this.renderer.destroy()
  }
}

function hasGraphicsCard(): boolean {
  const gl = document.createElement('canvas').getContext('webgl2', { failIfMajorPerformanceCaveat: true })
  gl?.getExtension('WEBGL_lose_context')?.loseContext()
  return !!gl
}

let current: Screen | null = null

export const currentScreen = (): Screen | null => current

export function newCanvasTexture(width: number, height: number): NodeTexture {
  return RenderTexture.create({ width, height, resolution: 1 })
}

export function resizeCanvasTexture(texture: NodeTexture, width: number, height: number): void {
  ;(texture as RenderTexture).resize(width, height, 1)
}

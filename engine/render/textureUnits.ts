import {
  type Batch,
  type BatcherPipe,
  ExtensionType,
  type Geometry,
  GlBatchAdaptor,
  type Matrix,
  type Shader,
  State,
  type TextureSource,
  type WebGLRenderer,
} from 'pixi.js'

interface GlobalUniforms {
  uProjectionMatrix: Matrix
  uWorldTransformMatrix: Matrix
  uWorldColorAlpha: Float32Array
  uResolution: number[]
}
type Placed = TextureSource & { unit?: number }

/**
 * A card has room for more textures than one draw call may read from. They stay where they are once bound, and each call is told
 * where its own ones lie: for a full screen that is one order in place of thirty.
 */
class StayingTextures extends GlBatchAdaptor {
  private readonly look = State.for2d()
  private readonly bound: (TextureSource | null)[]
  private readonly unitCount: number
  /** Which unit each sampler of the shader reads from. */
  private units = new Int32Array()
  private samplers: WebGLUniformLocation | null = null
  /** The call that needed a unit's texture last. */
  private readonly neededBy: number[] = []
  private call = 0
  private next = 0
  /** Which shader was told last where on the screen it draws, and what. */
  private told: Shader | null = null
  private readonly lastView = new Float32Array(24)
  private readonly view = new Float32Array(24)
  private readonly worldView = this.view.subarray(9)

  constructor(private readonly renderer: WebGLRenderer) {
    super()
    const { gl, texture } = renderer
    this.unitCount = gl.getParameter(gl.MAX_COMBINED_TEXTURE_IMAGE_UNITS)
    this.bound = (texture as unknown as { _boundTextures: (TextureSource | null)[] })._boundTextures
  }

  override contextChange(): void {
    super.contextChange()
    this.samplers = null
    this.told = null
    // The renderer only thinks of its first units.
    this.bound.fill(null)
  }

  /** Most parts that are drawn apart lie where the stage does. What it was told once, a shader still knows. */
  override start(pipe: BatcherPipe, geometry: Geometry, shader: Shader): void {
    const { renderer, lastView, view } = this
    this.readView()
    if (this.told === shader && view.every((value, i) => value === lastView[i])) {
      renderer.shader.bind(shader, true)
      renderer.geometry.bind(geometry, shader.glProgram)
      return
    }
    super.start(pipe, geometry, shader)
    this.told = shader
    lastView.set(view)
  }

  private readView(): void {
    const { view, worldView, renderer } = this
    const uniforms = renderer.globalUniforms.uniformGroup.uniforms as unknown as GlobalUniforms
    uniforms.uProjectionMatrix.toArray(true, view)
    uniforms.uWorldTransformMatrix.toArray(true, worldView)
    view.set(uniforms.uWorldColorAlpha, 18)
    view.set(uniforms.uResolution, 22)
  }

  override execute(_pipe: BatcherPipe, { textures, blendMode, topology, size, start }: Batch): void {
    const { renderer, look } = this
    look.blendMode = blendMode
    renderer.state.set(look)
    this.call++
    let isMoved = !this.samplers
    if (isMoved) this.findSamplers()
    const { units } = this
    for (let i = 0; i < textures.count; i++) {
      const unit = this.place(textures.textures[i])
      if (units[i] === unit) continue
      units[i] = unit
      isMoved = true
    }
    if (isMoved) renderer.gl.uniform1iv(this.samplers, units)
    renderer.geometry.draw(topology, size, start)
  }

  private place(source: Placed): number {
    const { neededBy, call, bound } = this
    let { unit } = source
    if (unit === undefined || bound[unit] !== source) {
      do this.next = (this.next + 1) % this.unitCount
      while (neededBy[this.next] === call)
      source.unit = unit = this.next
    }
    neededBy[unit] = call
    // Also tells that the texture is in use.
    this.renderer.texture.bindSource(source, unit)
    return unit
  }

  private findSamplers(): void {
    const { gl, limits } = this.renderer
    this.samplers = gl.getUniformLocation(gl.getParameter(gl.CURRENT_PROGRAM), 'uTextures')
    this.units = Int32Array.from({ length: limits.maxBatchableTextures }, (_, i) => i)
  }
}

/**
 * Without a graphics card each pixel takes the time of all textures that its call could read from. With few of them there are
 * more calls, which cost little.
 */
const MOST_IN_CALL = 8

/** Comes after what asks a new context for its limits, and before whoever keeps to them. */
export class FewTextures {
  static readonly extension = { type: ExtensionType.WebGLSystem, name: 'fewTextures' }

  constructor(private readonly renderer: WebGLRenderer) {}

  contextChange(): void {
    const { limits } = this.renderer
    limits.maxBatchableTextures = Math.min(MOST_IN_CALL, limits.maxBatchableTextures)
  }

  destroy(): void {}
}

export function keepTexturesBound(renderer: WebGLRenderer): void {
  const pipe = renderer.renderPipes.batch
  const adaptor = new StayingTextures(renderer)
  adaptor.init(pipe)
  Object.assign(pipe, { _adaptor: adaptor })
}

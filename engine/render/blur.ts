import {
  defaultFilterVert,
  Filter,
  type FilterSystem,
  GlProgram,
  RendererType,
  type Texture,
  TexturePool,
} from 'pixi.js'

/**
 * Thirteen samples in one direction, each between two pixels so that it counts for both. What would lie outside is
 * taken from the edge: a picture of the whole stage gets no dark rim.
 */
const fragment = /* glsl */ `
in vec2 vTextureCoord;
out vec4 finalColor;
uniform sampler2D uTexture;
uniform highp vec4 uInputSize;
uniform vec4 uInputClamp;
uniform vec2 uStep;

void main(void) {
  vec4 sum = texture(uTexture, vTextureCoord) * 0.5;
  float total = 0.5;
  for (int i = 1; i <= 6; i++) {
    float way = 2.0 * float(i) - 0.5;
    float weight = exp(-0.02 * way * way);
    vec2 offset = uStep * way * uInputSize.zw;
    sum += weight * texture(uTexture, clamp(vTextureCoord + offset, uInputClamp.xy, uInputClamp.zw));
    sum += weight * texture(uTexture, clamp(vTextureCoord - offset, uInputClamp.xy, uInputClamp.zw));
    total += 2.0 * weight;
  }
  finalColor = sum / total;
}
`

/** Nobody misses fine pixels in what is blurred. */
export const blurResolution = 0.5

class OneWay extends Filter {
  constructor(x: number, y: number) {
    super({
      glProgram: GlProgram.from({ vertex: defaultFilterVert, fragment, name: 'blur' }),
      resources: { blur: { uStep: { value: new Float32Array([x, y]), type: 'vec2<f32>' } } },
      resolution: blurResolution,
    })
  }
}

export class SoftBlur extends Filter {
  private readonly across: OneWay
  private readonly down: OneWay

  constructor(x: number, y: number) {
    super({
      resolution: blurResolution,
      antialias: 'off',
      compatibleRenderers: RendererType.WEBGL,
      resources: {},
    })
    this.across = new OneWay(x / 4, 0)
    this.down = new OneWay(0, y / 4)
  }

  override apply(system: FilterSystem, input: Texture, output: Texture, clear: boolean): void {
    const between = TexturePool.getSameSizeTexture(input)
    this.across.apply(system, input, between, true)
    this.down.apply(system, between, output, clear)
    TexturePool.returnTexture(between)
  }
}

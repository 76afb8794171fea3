import {
  colorBitGl,
  compileHighShaderGlProgram,
  DefaultBatcher,
  generateTextureBatchBitGl,
  roundPixelsBitGl,
  type WebGLRenderer,
} from 'pixi.js'

/** Marks pictures that add their light, in the field that says how a picture's corners are rounded. */
export const ADDS = 2

/**
 * A picture without opacity leaves all that lies below as it is, and so adds its own colours. Said for each picture and not
 * for a whole draw call, light goes out together with everything else: in a fight that is one call in place of fifty.
 */
export function drawLightWithPictures({ limits }: WebGLRenderer): void {
  const { maxBatchableTextures: textures } = limits
  const addsBit = {
    name: 'adds-bit',
    vertex: { end: `if (aTextureIdAndRound.x == ${ADDS}.) vColor.a = 0.;` },
  }
  const bits = [colorBitGl, generateTextureBatchBitGl(textures), roundPixelsBitGl, addsBit]
  // All batches share this one.
  const { shader } = new DefaultBatcher({ maxTextures: textures })
  shader.glProgram = compileHighShaderGlProgram({ name: 'batch', bits })
}

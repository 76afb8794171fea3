import { Atlas } from '../../../engine/display/atlas'
import { type SharedPicture, SharedPictures } from '../../../engine/display/sharedPictures'
import type { Texture } from '../../../engine/display/texture'
import { FixedQuads } from '../../../engine/render/fixedQuads'
import type { Node } from '../../../engine/render/node'
import { QuadsNode } from '../../../engine/render/quadsNode'
import { assetAdapter } from '../../../engine/ui/image'
import { UIElement } from '../../../engine/ui/uiElement'

/** Where the parts lie around the point between the eyes, from the ground up. */
const places = {
  f2_1: [-81.25, -81.25],
  body: [-77.5, 31.25],
  f5: [-41.2, -52.8],
  f1: [-43.8, -18.1],
  f8: [-45, -50],
  f6: [-70, -93.8],
  f2: [-77.5, -107.5],
  f3: [-32.5, 23.8],
  f4: [-33.8, -16.2],
  f7: [-62.5, 15],
} as const
/** What the ring around a head leaves to see of them. */
const [left, top, width, height] = [-82, -108, 199, 220]

export type FacePart = keyof typeof places
/** The name of each part's picture, none for what does not show. */
export type FaceParts = Partial<Record<FacePart, string>>

interface PartPicture extends SharedPicture {
  readonly texture: Texture
}

interface Layer {
  part: FacePart
  name: string
  picture: PartPicture | null
}

const page = 1024
const atlas = new Atlas(page, page, page, true)
/** About what everybody in a ranking wears: it stays for the next list of people. */
const pictures = new SharedPictures<PartPicture>(page * page)

/** No part is larger than a page. */
function copyPart(key: string, picture: Texture): PartPicture {
  const place = atlas.draw(picture.width, picture.height, (pen) => picture.paint(pen, 0, 0))!
  const pixels = place.width * place.height
  return { key, texture: place.texture, pixels, users: 0, free: () => atlas.release(place) }
}

/**
 * A player's face as one object. Its parts come from one picture that all faces share, so a list of many people is drawn without
 * changing textures, and somebody new costs next to nothing. Its origin lies between the eyes.
 */
export class FacePicture extends UIElement {
  private names: FaceParts = {}
  private layers: readonly Layer[] = []
  private readonly sheets: FixedQuads[] = []
  /** What is being loaded for it. */
  private awaited: readonly Layer[] | null = null

  constructor() {
    super()
    this.anchorOffsetX = -left
    this.anchorOffsetY = -top
  }

  get parts(): FaceParts {
    return this.names
  }
  /** Those that are not named stay as they are. */
  set parts(parts: FaceParts) {
    this.names = { ...this.names, ...parts }
    if (this.hasEntered) this.compose()
  }

  protected override createNode(): Node {
    return new QuadsNode()
  }

  protected override measure(): void {
    this.setMeasuredSize(width, height)
  }

  protected override onAddToStage(): void {
    super.onAddToStage()
    this.compose()
  }

  protected override onRemoveFromStage(): void {
    super.onRemoveFromStage()
    release(this.awaited)
    this.awaited = null
    this.show([])
  }

  private compose(): void {
    const layers: Layer[] = []
    for (const part in places) {
      const name = this.names[part as FacePart]
      if (name) layers.push({ part: part as FacePart, name, picture: null })
    }
    if (isSame(layers, this.awaited ?? this.layers, !this.awaited)) return
    release(this.awaited)
    this.awaited = layers
    let missing = 1
    const arrived = () => {
      if (!--missing && layers === this.awaited) this.show(layers)
    }
    for (const layer of layers) {
      const { name } = layer
      layer.picture = pictures.find(name)
      if (layer.picture) continue
      missing++
      const keep = (texture: Texture | null) => {
        if (texture && layers === this.awaited)
          layer.picture = pictures.take(name, () => copyPart(name, texture))
        arrived()
      }
      assetAdapter.getAsset(name, keep, this)
    }
    arrived()
    // Nobody is seen with the face of somebody else.
    if (this.awaited) this.show([])
  }

  private show(layers: readonly Layer[]): void {
    const former = this.layers
    this.layers = layers
    if (layers === this.awaited) this.awaited = null
    const sheets: FixedQuads[] = []
    let sheet: FixedQuads | undefined
    for (const { part, picture } of layers) {
      if (!picture) continue
      const { drawn } = picture.texture
      if (sheet?.texture.source !== drawn.source) {
        sheet = this.sheets[sheets.length] ??= new FixedQuads(drawn)
        sheet.clear(drawn)
        sheets.push(sheet)
      }
      const place = places[part]
      sheet.add(drawn, place[0] - left, place[1] - top)
    }
    const node = this.node as QuadsNode<FixedQuads>
    node.setQuads(sheets)
    node.poseChanged()
    release(former)
  }
}

/** Of a face that is there, no part may be missing: it could not be loaded then. */
function isSame(layers: readonly Layer[], known: readonly Layer[], isThere: boolean): boolean {
  return (
    layers.length === known.length &&
    layers.every(({ name }, i) => name === known[i]!.name && (known[i]!.picture || !isThere))
  )
}

function release(layers: readonly Layer[] | null): void {
  for (const { picture } of layers ?? []) if (picture) pictures.release(picture, true)
}

import { placeNode, SpriteNode } from '../render/node'
import { emptyTexture } from '../render/picture'
import type { TextPicture } from './textPicture'

/** Draws a label: one sprite, with further ones inside for texts too long for a single texture. */
export class TextNode extends SpriteNode {
  constructor() {
    super(emptyTexture)
    // Letters drawn for the screen's own pixels stay sharp only when they meet them.
    this.roundPixels = true
  }

  /** The node's pixels are the picture's. */
  show(picture: TextPicture | null, x: number, y: number): void {
    const { length } = this.children
    for (let i = length - 1; i >= 0; i--) {
      const child = this.children[i]
      if (child instanceof TextNode) child.destroy()
    }
    if (!picture) {
      this.texture = emptyTexture
      return
    }
    const left = (picture.left + x) * picture.resolution
    let top = (picture.top + y) * picture.resolution
    picture.tiles.forEach(({ texture }, i) => {
      const sprite = i ? new TextNode() : this
      // The same place in the shared picture may hold new words: the node has to know that it looks different.
      if (sprite.texture === texture.drawn) sprite.texture = emptyTexture
      sprite.texture = texture.drawn
      // The anchor moves the picture within the node, whose own matrix belongs to the label.
      sprite.anchor.set(-left / texture.width, -top / texture.height)
      top += texture.height
      if (!i) return
      placeNode(sprite, 1, 0, 0, 1, 0, 0)
      this.allowChildren = true
      this.addChild(sprite)
    })
  }
}

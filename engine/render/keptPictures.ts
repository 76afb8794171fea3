import type { Matrix, RenderGroup, WebGLRenderer } from 'pixi.js'

/** How a kept picture lies in what the graphics card was sent last. */
const sent = new WeakMap<RenderGroup, { place: Matrix; colour: number }>()

/**
 * For each node that is kept as a picture, the renderer would send everything drawn around it to the graphics card again in
 * every frame. That is left to those that moved.
 */
export function sendMovedPicturesOnly({ renderPipes }: WebGLRenderer): void {
  const { renderGroup: pipe } = renderPipes
  const execute = pipe.execute.bind(pipe)
  pipe.execute = (group) => {
    if (!group.isRenderable) return
    if (!group.isCachedAsTexture || hasMoved(group) || group.textureNeedsUpdate) execute(group)
  }
}

function hasMoved(group: RenderGroup): boolean {
  const { relativeGroupTransform: place, groupColorAlpha: colour } = group.root
  const last = sent.get(group)
  if (last?.colour === colour && last.place.equals(place)) return false
  sent.set(group, { place: place.clone(), colour })
  return true
}

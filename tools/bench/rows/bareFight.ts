/*
 * Records what the engine shows in each frame and replays it with plain PixiJS nodes. Each note
 * walks the display tree into a flat list; play builds one node per key, turns neighbouring lists
 * into steps of differences, and returns a run that applies them and draws once per step. All
 * notes must come before play, since nodes and steps are made there from what was recorded. At
 * least one frame is needed, as the start state is taken from the last one.
 */
import { Container, type Matrix, Sprite, type Texture } from 'pixi.js'
import { Armature } from '../../../engine/movie/armature'
import type { Action, Rig } from '../../../engine/movie/rig'
import { QuadsNode } from '../../../engine/render/quadsNode'
import { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { display } from '../../../framework/runtime/display'
import { BareMovie, type Look } from './bareMovie'
import { bareScene } from './pictures'

/** A picture, a text of several, or a movie, where it stands in one frame. */
interface Seen {
  /**
   * The engine's own node: its identity links one thing across frames and decides which replay
   * node stands for it.
   */
  key: object
  /** Busy parts of the screen have a container each, as what comes and goes there lies together. */
  layer: object
  matrix: Matrix
  alpha: number
  texture?: Texture
  letters?: { texture: Texture; x: number; y: number }[]
  movie?: { rig: Rig; action: Action; frame: number }
}

/** What one frame changes of the one before. */
interface Step {
  gone: Container[]
  came: { node: Container; layer: Container }[]
  moved: { node: Container; x: number; y: number }[]
  /**
   * For things that are new or whose scale, rotation, skew or alpha differs; a mere shift goes
   * into moved, which sets only the position.
   */
  turned: { node: Container; matrix: Matrix; alpha: number }[]
  dressed: { node: Sprite; texture: Texture }[]
  posed: { movie: BareMovie; action: Action; frame: number }[]
}

/** Notes what a fight shows, and then lets bare PixiJS show the same: pictures that move, numbers, and movies that play. */
export class BareFight {
  private readonly frames: Seen[][] = []
  /**
   * By rig, then slot, then number of the picture; filled while noting and read when movies are
   * built.
   */
  private readonly looks = new Map<Rig, Look[][]>()

  note(): void {
    this.frames.push(this.see(display.stage.root.node as Container, []))
  }

  async play(): Promise<{ run(): void; dispose(): void }> {
    const { root, draw, dispose } = await bareScene()
    const nodes = new Map<object, { node: Container; movie?: BareMovie }>()
    const layers = new Map<object, Container>()
    for (const seen of this.frames.flat()) {
      if (!nodes.has(seen.key)) nodes.set(seen.key, this.build(seen))
      if (!layers.has(seen.layer))
        layers.set(seen.layer, root.addChild(new Container({ isRenderGroup: true })))
    }
    // For the first frame at - 1 is -1, which at() reads as the last one, so the steps form a ring
    // and run can be repeated without a reset.
    const steps = this.frames.map((frame, at) => stepTo(frame, this.frames.at(at - 1)!, nodes, layers))
    // The first step goes on from what the last frame leaves.
    for (const { key, layer, matrix, alpha } of this.frames.at(-1)!) {
      const { node } = nodes.get(key)!
      // The noted matrices are world matrices, so the layers must keep no transform of their own.
      node.setFromMatrix(matrix)
      node.alpha = alpha
      layers.get(layer)!.addChild(node)
    }
    return {
      run() {
        for (const { gone, came, moved, turned, dressed, posed } of steps) {
          for (const node of gone) node.removeFromParent()
          for (const { node, layer } of came) layer.addChild(node)
          for (const { node, x, y } of moved) node.position.set(x, y)
          for (const { node, matrix, alpha } of turned) {
            node.setFromMatrix(matrix)
            node.alpha = alpha
          }
          for (const { node, texture } of dressed) node.texture = texture
          for (const { movie, action, frame } of posed) movie.pose(action, frame)
          draw()
        }
      },
      dispose,
    }
  }

  /**
   * A hidden node ends the walk for its whole subtree. So does an armature, whose inside is left
   * out because BareMovie poses it from rig, action and frame.
   */
  private see(node: Container, into: Seen[]): Seen[] {
    if (!node.visible) return into
    const { owner, texture } = node as unknown as { owner?: unknown; texture?: Texture }
    // The matrix is cloned because PixiJS writes later places into the same object; without that,
    // earlier frames would change after they were noted.
    const place = () => ({
      key: node,
      layer: node.parentRenderGroup,
      matrix: node.worldTransform.clone(),
      alpha: node.groupAlpha,
    })
    if (owner instanceof MoviePlayer && owner._mc instanceof Armature) {
      const { rig, animation } = owner._mc
      this.noteLooks(owner._mc)
      if (animation.action)
        into.push({ ...place(), movie: { rig, action: animation.action, frame: animation.frame } })
      return into
    }
    if (texture?.orig) into.push({ ...place(), texture })
    if (node instanceof QuadsNode) {
      const letters = node.quads.map(({ texture, place: { tx, ty } }) => ({ texture, x: tx, y: ty }))
      into.push({ ...place(), letters })
    }
    for (const child of node.children) this.see(child as Container, into)
    return into
  }

  /** Pictures of a movie are known by what its slots have shown. */
  private noteLooks(movie: Armature): void {
    const { slots } = movie.rig
    const looks = this.looks.get(movie.rig) ?? slots.map(() => [])
    this.looks.set(movie.rig, looks)
    for (const [at, { name }] of slots.entries()) {
      const { quad, index } = movie.getSlot(name)!
      const { minX, minY, maxX, maxY } = quad.bounds
      // The first sighting of a picture is kept. Its anchor is where the origin lies between the
      // bounds: minX -20 and maxX 60 give 20 / 80 = 0.25.
      if (quad.alpha > 0)
        looks[at][index] ??= {
          texture: quad.texture,
          anchorX: -minX / (maxX - minX),
          anchorY: -minY / (maxY - minY),
        }
    }
  }

  private build({ texture, letters, movie }: Seen): { node: Container; movie?: BareMovie } {
    if (movie) {
      const playing = new BareMovie(movie.rig, this.looks.get(movie.rig)!)
      return { node: playing.root, movie: playing }
    }
    if (texture) return { node: new Sprite(texture) }
    const node = new Container()
    // Letters are laid out once, from the first sighting of their key, as a step carries no
    // letters.
    for (const letter of letters!) node.addChild(new Sprite(letter.texture)).position.set(letter.x, letter.y)
    return { node }
  }
}

function stepTo(
  frame: Seen[],
  before: Seen[],
  nodes: Map<object, { node: Container; movie?: BareMovie }>,
  layers: Map<object, Container>,
): Step {
  // Keys are struck off while the new frame is gone through, so what is left at the end has gone
  // from the screen.
  const last = new Map(before.map((seen) => [seen.key, seen]))
  const step: Step = { gone: [], came: [], moved: [], turned: [], dressed: [], posed: [] }
  for (const { key, layer, matrix, alpha, texture, movie: played } of frame) {
    const { node, movie } = nodes.get(key)!
    const old = last.get(key)
    last.delete(key)
    if (!old) step.came.push({ node, layer: layers.get(layer)! })
    const { a, b, c, d, tx, ty } = matrix
    // Without an old entry this compares undefined with a number and is true, so a newcomer gets
    // its full matrix and alpha, and old can be read without a check below.
    const isTurned = old?.matrix.a !== a || old.matrix.b !== b || old.matrix.c !== c || old.matrix.d !== d
    if (isTurned || old.alpha !== alpha) step.turned.push({ node, matrix, alpha })
    else if (old.matrix.tx !== tx || old.matrix.ty !== ty) step.moved.push({ node, x: tx, y: ty })
    if (texture && old?.texture !== texture) step.dressed.push({ node: node as Sprite, texture })
    if (movie && played) step.posed.push({ movie, action: played.action, frame: played.frame })
  }
  for (const key of last.keys()) step.gone.push(nodes.get(key)!.node)
  return step
}

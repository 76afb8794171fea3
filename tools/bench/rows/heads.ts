/*
 * Moves 25 fight heads by small steps and renders them, against bare PixiJS copies of their
 * visible nodes that take the same steps. Setup places the heads, waits, renders once and only
 * then copies, so the copies take what the heads show by then. Each side draws on a scene of its
 * own, but both advance one shared frame counter.
 */
import { Container, Sprite } from 'pixi.js'
import type { DisplayContainer } from '../../../engine/display/displayContainer'
import { FightHeadSplit } from '../../../game/battle/heads/split'
import { BareScene, SCALE } from '../../../game/battle/heads/testing'
import { playAs } from '../../../game/core/testing'
import { MoveItem } from '../../../game/ui/layers/moveItem'
import { openGameStage } from '../../../game/ui/testing'
import type { Contest } from '../rows'
import { bareScene, withoutFilling } from './pictures'

const HEADS = 25
const portraits = [1, 2, 3, 4, 5, 6, 7, 8, 11, 12]

/** The same parts without anything around them. */
function copyOf(node: Container): Container {
  // Keeps the tree, the pictures and their visibility; only the topmost copy is given a place and
  // a scale, by setup.
  const { texture } = node as unknown as Partial<Sprite>
  const copy = texture ? new Sprite(texture) : new Container()
  copy.visible = node.visible
  for (const child of node.children) copy.addChild(copyOf(child as Container))
  return copy
}

/** A layout of a full scene: every head is on its way to another place, with all that shows of it. */
export async function setup(): Promise<Contest> {
  const { stage } = await openGameStage(['main'], ['monster', 'npc', 'item', 'mission_buff', 'kill_title'])
  playAs({ uId: 1, lv: 40, mlv: 40 })
  withoutFilling(stage.canvas)
  const scene = new BareScene()
  stage.addChild(scene)
  for (let i = 0; i < HEADS; i++) {
    const role = { icon: portraits[i % portraits.length], equipMaster: 1 + (i % 10), token: { cId: 920 } }
    // Five columns and five rows: head 7 stands at 77 + 2 * 149 = 375 and 150 + 150 = 300.
    scene.add(role, 77 + (i % 5) * 149, 150 + Math.floor(i / 5) * 150, FightHeadSplit)
  }
  await new Promise((done) => setTimeout(done, 1500))
  MoveItem.settle()
  stage.render()

  const bare = await bareScene()
  const layers = scene.children as readonly DisplayContainer[]
  const shown = layers.flatMap((layer) => layer.children.filter(({ node }) => node.visible))
  const parts = shown.map(({ node }) => {
    // Brings localTransform up to date before its tx and ty are read for the copy.
    node.updateLocalTransform()
    const copy = bare.root.addChild(copyOf(node))
    copy.position.set(node.localTransform.tx * SCALE, node.localTransform.ty * SCALE)
    copy.scale.set(SCALE)
    return copy
  })
  let frame = 0
  return {
    ours() {
      // Ten counts go one way and ten go back, so the heads stay near their places however long
      // the run lasts.
      const step = frame++ % 20 < 10 ? 2 : -2
      for (const head of scene.heads) {
        head.x += step
        head.y -= step
      }
      MoveItem.settle()
      stage.render()
    },
    reference() {
      const step = frame++ % 20 < 10 ? 2 : -2
      for (const part of parts) {
        part.x += step
        part.y -= step
      }
      bare.draw()
    },
    dispose() {
      stage.dispose()
      bare.dispose()
    },
  }
}

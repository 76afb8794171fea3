/*
 * Guards the cost of drawing: 25 heads, the first 15 with weapons, must take at most 8 draw calls
 * in a single frame.
 */
import { expect, test, vi } from 'vitest'
import type { DisplayContainer } from '../../../engine/display/displayContainer'
import type { Image } from '../../../engine/ui/image'
import { playAs } from '../../core/testing'
import { MoveItem } from '../../ui/layers/moveItem'
import { openGameStage } from '../../ui/testing'
import { FightHeadSplit } from './split'
import { BareScene } from './testing'

test('a full scene with glowing weapons is drawn in a few strokes', async () => {
  const tables = ['monster', 'npc', 'item', 'mission_buff', 'kill_title', 'shenbing']
  const { stage } = await openGameStage(['main'], tables)
  playAs({ uId: 1, lv: 40, mlv: 40 })
  const scene = stage.addChild(new BareScene())
  const weapons = { arm: 9 }
  for (let i = 0; i < 25; i++)
    scene.add(
      { icon: 1 + (i % 8), equipMaster: 1 + (i % 10), ...(i < 15 && weapons) },
      80 + i * 20,
      200 + i * 30,
      FightHeadSplit,
    )

  // A portrait needs its bitmap, and a weapon needs something inside its movie; a half-loaded
  // scene would draw less and pass too easily.
  const isLoaded = ({ cmp_playerhead: { img_head }, com_arm }: (typeof scene.heads)[number], i: number) =>
    !!(img_head as Image).texture?.bitmap &&
    (i >= 15 || !!(com_arm!.anime.getChildAt(0) as DisplayContainer | null)?.numChildren)
  // The count of children comes first because `every` is also true for an empty list.
  await vi.waitFor(
    () => expect(scene.layer_head.numChildren && scene.heads.every(isLoaded)).toBe(true),
    20_000,
  )
  MoveItem.settle()
  // Watched only from here on, so that frames drawn while loading are not counted.
  const strokes = vi.spyOn(stage.canvas.getContext('webgl2')!, 'drawElements')
  stage.render()
  expect(strokes.mock.calls.length).toBeLessThanOrEqual(8)
  stage.dispose()
})

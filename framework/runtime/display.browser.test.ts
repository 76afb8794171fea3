/*
 * Builds a small display tree to search it downwards by name and upwards by kind, then lets two
 * callers wait for a stage that is set later.
 */
import { expect, it } from 'vitest'
import { DisplayContainer } from '../../engine/display/displayContainer'
import type { Stage } from '../../engine/display/stage'
import { display } from './display'

it('finds children by name, each before its own children, and parents by kind', () => {
  class View extends DisplayContainer {
    componentType = 3
  }
  display.kinds.Component = View
  const [root, empty, outer, inner] = [
    new View(),
    new DisplayContainer(),
    new DisplayContainer(),
    new DisplayContainer(),
  ]
  // A container without children comes first, so the search must go on after finding nothing in
  // it.
  root.addChild(empty)
  root.addChild(outer).addChild(inner)
  inner.name = 'here'
  expect(display.getChildByName('here', root)).toBe(inner)
  expect(display.getChildByName('gone', root)).toBeNull()
  // From inner the climb passes outer and reaches root, whose componentType is 3; for 4 it runs
  // out of parents.
  expect([
    display.getComponentParent(inner),
    display.getParentByType(inner, 3),
    display.getParentByType(inner, 4),
  ]).toEqual([root, root, null])
  display.removeFromParent(inner)
  expect(outer.numChildren).toBe(0)
})

it('hands the stage to those who waited, in their order', async () => {
  const order: number[] = []
  const callers = [1, 2].map((n) => display.getStage().then(() => order.push(n)))
  display.stage = { width: 750, height: 1334 } as Stage
  await Promise.all(callers)
  expect([order, display.stageW, display.stageH]).toEqual([[1, 2], 750, 1334])
})

/*
 * Checks on a real stage that a figure which loads late does not take a place that is no longer
 * its own. The stage is opened once and shared, while each test adds a view of its own. Figures
 * are composed there, and the files of the movies in the layers tell who stands in the view.
 */
import { beforeAll, expect, test } from 'vitest'
import type { DisplayContainer } from '../../../engine/display/displayContainer'
import type { Stage } from '../../../engine/display/stage'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { Component } from '../../../framework/ui/component'
import { openGameStage } from '../testing'
import { clearAvatar, composeFigure, type FigureView } from './avatarFigure'

/**
 * The sex, then the part of each kind, 0 for none; the two differ in sex alone.
 */
const man = [1, 1, 1, 1, 1, 1, 0, 0, 1]
const woman = [2, 1, 1, 1, 1, 1, 0, 0, 1]
let stage: Stage
let finger: TestFinger

beforeAll(async () => {
  ;({ stage, finger } = await openGameStage(['main'], ['fashion']))
})

function newView(): FigureView {
  const view = Object.assign(new Component(), { skinName: 'RoleFigureSkin' })
  ;(stage.root as DisplayContainer).addChild(view)
  finger.frames(2)
  return view as unknown as FigureView
}

/** The files of the movies in a layer. */
const moviesIn = (view: FigureView, layer: string) =>
  view[`node${layer}`].children.flatMap(({ _dataPath }: { _dataPath?: string }) => _dataPath ?? [])

test('who was asked for last is who stands there, in the clothes that are worn', async () => {
  const view = newView()
  const first = composeFigure(man, view)
  // This call raises the view's turn from 1 to 2 while the first still loads, so the first finds
  // itself outdated and builds nothing.
  await Promise.all([first, composeFigure(woman, view, { fashion: [0, 0, 210011] })])
  expect([moviesIn(view, '1'), moviesIn(view, '9'), moviesIn(view, '9_1')]).toEqual([
    ['famale_1_ske_json'],
    ['famale_fashion_210011_ske_json'],
    [],
  ])
  // No beard, and nothing painted on the face.
  expect([view.node5.visible, view.node6.visible, view.node7.visible]).toEqual([true, false, false])
})

test('a figure that was cleared while it loads stays away', async () => {
  const view = newView()
  const loading = composeFigure(man, view)
  // Clearing raises the turn as well, so the pending call gives up before it builds any movie.
  clearAvatar(view)
  await loading
  expect(moviesIn(view, '1')).toEqual([])
})

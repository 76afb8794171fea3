/*
 * Plays whole story scenes and checks which lines are said, when the skip button works and how the
 * guide is told to go on. listen stands in for a reader who taps each line away, and returns the
 * texts in order. Every talk is a numbered line, so an expected slice shows at once which part of
 * the script a scene has said.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { on } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { playAs } from '../../../core/testing'
import { openBoxes, tapOn, testFeature } from '../../../ui/featureTest'
import { GuideTalkView } from '../../../ui/guideTalk/guideTalkView'
import { NameBox } from '../small/nameBox'
import { FirstStoryScene } from './firstStoryScene'
import { FourthStoryScene } from './fourthStoryScene'
import { SecondStoryScene } from './secondStoryScene'
import type { StoryScene } from './storyScene'
import { ThirdStoryScene } from './thirdStoryScene'

const { answers, pass } = testFeature('juqing', ['npc', 'guide', 'ui'], ['npc', 'icon_adjust', 'name'])
const talks = Array.from({ length: 13 }, (_, i) => `第${i}句`)

beforeEach(() => playAs({ uId: 7, uNa: '江无名', sex: 1, skin: [1, 1, 1, 1, 1, 1] }))

const talk = () => openBoxes().findLast((box) => box instanceof GuideTalkView) as GuideTalkView | undefined

/** Taps through every line, and answers them in their order. */
async function listen(scene: StoryScene, ms: number): Promise<string[]> {
  const heard: string[] = []
  // ms is an upper bound: the loop stops sooner if the scene has removed itself.
  for (let at = 0; at < ms && UI.hasUIComponent(scene); at += 100) {
    await pass(100)
    const line = talk()
    if (!line) continue
    heard.push(line.lbl_talk.text)
    tapOn(line)
  }
  return heard
}

test('the player is asked for a name before anything can be skipped', async () => {
  answers['u.a'] = () => ({})
  const skipped = vi.fn()
  const heard = on('guide_skip_fight', skipped)
  const scene = UI.runScene(new FirstStoryScene(talks, [], 1))
  // The lines before the name are 0, 1, 2 and 3; after them the scene waits for the box, however
  // often the loop still turns.
  expect(await listen(scene, 7000)).toEqual(talks.slice(0, 4))
  const [box] = openBoxes() as NameBox[]
  expect([box, scene.btn_juqing_skip.visible]).toEqual([expect.any(NameBox), false])
  UI.remove(box!)
  // Time enough for the hand to go down in 500 ms and for the next talk to open.
  await pass(1000)
  expect([scene.btn_juqing_skip.visible, !!talk()]).toEqual([true, true])
  tapOn(scene.btn_juqing_skip)
  // The second tap must change nothing: the event is expected once.
  tapOn(scene.btn_juqing_skip)
  expect(talk()).toBeUndefined()
  // The cover takes 2000 ms. At 1900 the scene still stands and nothing has been sent; 200 ms
  // later both are done.
  await pass(1900)
  expect([skipped.mock.calls.length, UI.hasUIComponent(scene)]).toEqual([0, true])
  await pass(200)
  expect([skipped.mock.calls.length, UI.hasUIComponent(scene), scene._isSkip]).toEqual([1, false, true])
  heard.dispose()
})

test('the second scene says all its lines, and goes by itself', async () => {
  const scene = UI.runScene(new SecondStoryScene(talks, []))
  expect(await listen(scene, 20_000)).toEqual(talks.slice(6, 13))
  expect([UI.hasUIComponent(scene), scene._isSkip]).toEqual([false, false])
})

test('the guide goes on after the third scene, and while the fourth one grows dark', async () => {
  const done = vi.fn()
  const third = UI.openTopBox(new ThirdStoryScene(talks, [], done))
  expect(await listen(third, 20_000)).toEqual(talks.slice(0, 3))
  expect(done).toHaveBeenCalledOnce()
  // Run when the scene calls it, after fourth has been assigned, and notes whether the scene is
  // still open then.
  const built = vi.fn(() => UI.hasUIComponent(fourth))
  const fourth = UI.openTopBox(new FourthStoryScene(talks, [], built))
  expect(await listen(fourth, 20_000)).toEqual(talks.slice(4, 7))
  // A single true: called once, and while the scene was still there.
  expect(built.mock.results.map(({ value }) => value)).toEqual([true])
})

test('whoever skips the third scene, or leaves the game in it, is not led on by it', async () => {
  const done = vi.fn()
  const skipped = vi.fn()
  const heard = on('guide_skip_fight', skipped)
  const scene = UI.openTopBox(new ThirdStoryScene(talks, [], done))
  await pass(1000)
  tapOn(scene.btn_juqing_skip)
  expect(skipped).toHaveBeenCalledOnce()
  await pass(2100)
  // The callback stays uncalled even after the scene is gone, since the skip event already leads
  // the guide on.
  expect([UI.hasUIComponent(scene), done.mock.calls.length]).toEqual([false, 0])
  heard.dispose()
})

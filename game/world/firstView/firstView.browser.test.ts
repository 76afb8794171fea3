import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import '../../../framework/ombrel'
import '../../../engine/resource/pictureTypes'
import { newTestStage } from '../../../engine/display/testStage'
import { resources } from '../../../engine/resource/resourceManager'
import { TestFinger } from '../../../engine/ui/testFinger'
import { getLocale } from '../../../framework/data/locale'
import { registerThemeAdapter } from '../../../framework/data/resConfig'
import { getConfig } from '../../../framework/data/tables'
import { JSONParseClass } from '../../../framework/ui/skins/jsonParseClass'
import { UI } from '../../../framework/ui/ui'
import { GameThemeAdapter } from '../../boot/resources/themeAdapter'
import { playAs } from '../../core/testing'
import type { MissionRow } from '../../shared/world/rows'
import { installUi } from '../../ui/installUi'
import { FirstViewMissionEntrance } from './firstViewMissionEntrance'

let finger: TestFinger

beforeAll(async () => {
  const stage = await newTestStage()
  UI.setRoot(stage.root)
  for (const folder of ['/resource/', '/resource/locate/zh_cn/'])
    await resources.loadConfig(`${folder}default.res.json`, folder)
  await getLocale().init('mission')
  await Promise.all(['mission_json', 'map_json'].map((name) => resources.load(name)))
  JSONParseClass.setData(await resources.loadUrl('/resource/default.thm.json'))
  registerThemeAdapter(GameThemeAdapter)
  finger = new TestFinger(stage)
  installUi()
})

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  playAs({ uId: 1 })
})

/** Timers and frames go on together. */
function pass(ms: number): void {
  vi.advanceTimersByTime(ms)
  finger.frames(Math.ceil((ms * 60) / 1000))
}

async function open(mission: number) {
  const shown = FirstViewMissionEntrance.show(getConfig<MissionRow>('mission_json', mission))
  let isOver = false
  void shown.then(() => {
    isOver = true
  })
  const view = await vi.waitFor(() => {
    const box = UI.getUIComponent(FirstViewMissionEntrance) as FirstViewMissionEntrance
    expect(box.lbl_title.text).not.toBe('')
    return box
  })
  const over = async () => {
    for (let i = 0; i < 5; i++) await null
    return isOver
  }
  return { view, over }
}

test('the first view closes by itself, after a verse more where there are three', async () => {
  for (const [mission, seconds] of [
    [201, 5],
    [1201, 6],
  ] as const) {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval'] })
    const { view, over } = await open(mission)
    pass(seconds * 1000 - 500)
    expect([await over(), UI.hasUIComponent(FirstViewMissionEntrance)]).toEqual([false, true])
    pass(600)
    expect([await over(), UI.hasUIComponent(FirstViewMissionEntrance)]).toEqual([true, true])
    pass(1100)
    expect(view.isEnter).toBe(false)
    vi.useRealTimers()
  }
})

test('whoever closes the view early lets the player go on', async () => {
  const { view, over } = await open(501)
  UI.remove(view)
  finger.frames(30)
  expect(await over()).toBe(true)
})

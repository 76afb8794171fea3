import { afterEach, beforeAll, beforeEach, vi } from 'vitest'
import type { DisplayObject } from '../../engine/display/displayObject'
import { TouchEvent } from '../../engine/display/touch'
import { resources } from '../../engine/resource/resourceManager'
import type { TestFinger } from '../../engine/ui/testFinger'
import { getSocket } from '../../framework/net/socket'
import { getLocalStorage } from '../../framework/runtime/storage'
import { JSONParseClass } from '../../framework/ui/skins/jsonParseClass'
import { UI } from '../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../framework/ui/uiComponent'
import { screens } from '../core/session/screens'
import { changePlayer } from '../core/testing'
import '../models/register'
import './fillPorts'
import './registerViews'
import { openGameStage } from './testing'
import { ask } from './views/confirms'

/**
 * For tests of a feature's windows: its skins on a stage, and a server that answers as the test says. What it changes in the
 * client's data is told by `cache.update`, as `server/world/delta.ts` puts it. Shared views need no theme of their own.
 */
export function testFeature(theme: string | null, texts: string[], tables: string[]) {
  /** By route; without an entry the server refuses. */
  const answers: Record<string, (p: any) => object> = {}
  const told: string[] = []
  const test = { finger: null as unknown as TestFinger, answers, told, pass }

  /** Time goes on for timers and motions alike. */
  async function pass(ms: number): Promise<void> {
    for (let at = 0; at < ms; at += 50) {
      test.finger.frames(3)
      vi.advanceTimersByTime(50)
      // On its way to the view an answer passes through several hands.
      for (let hand = 0; hand < 8; hand++) await null
    }
  }

  beforeAll(async () => {
    const common = ['main', 'common', 'base', 'ui', 'item']
    ;({ finger: test.finger } = await openGameStage([...common, ...texts], tables))
    if (theme) JSONParseClass.setData(await resources.load(`theme_${theme}_json`))
    screens.isOpen = UI.hasUIComponent
    screens.tooltip = screens.tellSuccess = () => {}
    screens.confirm = ask
  })

  beforeEach(() => {
    vi.spyOn(console, 'log').mockImplementation(() => {})
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
    changePlayer()
    getLocalStorage().clear()
    for (const route of Object.keys(answers)) delete answers[route]
    told.length = 0
    vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
    vi.spyOn(getSocket(), 'request').mockImplementation(async ({ route, p }: any) => {
      // By which the server knows a payment again.
      told.push(`${route} ${JSON.stringify({ ...p, once: undefined })}`)
      const answer = answers[route]
      if (!answer) throw { status: 400 }
      return answer(p)
    })
  })

  afterEach(() => {
    UI.clearBox()
    for (const panel of UI.getUIComponentAll<UIComponent>(ComponentType.Panel)) UI.remove(panel)
    vi.useRealTimers()
  })

  return test
}

export const openBoxes = () => UI.getUIComponentAll<UIComponent>(ComponentType.Box)
export const boxNames = () => openBoxes().map((box) => box.constructor.name)
export const tapOn = (part: DisplayObject) => part.dispatch(TouchEvent.TAP)

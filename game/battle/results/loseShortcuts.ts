/*
 * Builds the list of ways to grow stronger that a defeat shows, and leads the player to the one he
 * taps. A fixed table supplies the rows: entries whose feature is closed drop out, and those with
 * a red mark move to the front. A tap passes on just the id, by which the table is searched again
 * once the boxes are cleared. Leaving runs in two delayed stages, so the order of steps in goTo
 * matters.
 */
import type { UIElement } from '../../../engine/ui/uiElement'
import { put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import type { Button } from '../../../framework/ui/widgets/button'
import { Item } from '../../../framework/ui/widgets/item'
import type { List } from '../../../framework/ui/widgets/lists'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { OpenModule } from '../../core/openers/openModule'
import { isRed } from '../../core/scenes/redTips'
import { inSession } from '../../core/session/onSessionEnd'
import { setSessionValue } from '../../core/session/sessionValues'
import { callLaterTwice } from '../../core/view/delays'
import { FunKey } from '../../shared/funKey'
import { lockTouch } from '../../ui/views/touchLock'
import { setListData } from '../../ui/widgets/listData'

interface Shortcut {
  id: number
  /** There is something to do. */
  red: boolean
}

/**
 * The id also picks the icon, icon_lose_6_png for 6, so a new entry needs a picture with its
 * number.
 */
interface Way {
  id: number
  fun?: FunKey
  /** The badge of what can be done there. */
  rule: string
  go: () => unknown
}

/** The tab of pills. */
const pills = 2

const ways: readonly Way[] = [
  { id: 1, fun: FunKey.equipStrength, rule: '装备', go: () => put('goto_module', 'equip', true) },
  { id: 2, fun: FunKey.wuxue, rule: '武学升级', go: () => put('goto_module', 'skill', true) },
  { id: 3, fun: FunKey.arm, rule: '神兵', go: () => put('goto_module', 'arm', true) },
  { id: 4, fun: FunKey.fate, rule: '红颜', go: () => OpenModule.openPartner() },
  {
    id: 6,
    rule: '背包药材',
    go() {
      setSessionValue('defBag', pills)
      return OpenModule.openBag()
    },
  },
]

/** Where the beaten can grow stronger; first where something waits for them. */
function getLoseShortcuts(): Shortcut[] {
  // An entry without fun, such as 6, has no gate and stays in.
  const open = ways.filter(({ fun }) => fun === undefined || FunUnlockManager.i.isOpen(fun))
  const all = open.map(({ id, rule }) => ({ id, red: isRed(rule) }))
  // Two passes keep the table's order within both halves: with 2 and 6 red out of all five, the
  // list reads 2, 6, 1, 3, 4.
  return [...all.filter(({ red }) => red), ...all.filter(({ red }) => !red)]
}

export function showShortcuts(list: List): void {
  list.itemRenderer = LoseShortcutItem
  setListData(list, getLoseShortcuts(), { maxNum: 5, donotReset: true })
}

class LoseShortcutItem extends Item {
  declare btn_go: Button
  declare red: UIElement

  override onReady(): void {
    // The id is read at the tap, not in onReady, as the row may have been given another shortcut
    // since.
    this.tap(this.btn_go, () => goTo((this.data as Shortcut).id))
  }

  override onDataUpdate(shortcut: Shortcut | null): void {
    if (!shortcut) return
    this.btn_go.icon = `icon_lose_${shortcut.id}_png`
    this.red.visible = shortcut.red
  }
}

/** The scene closes first, without taking the player home. */
function goTo(id: number): void {
  // The true ends up in jumpRemove of the open result box, which marks this as a jump elsewhere.
  put('remove_fightresult', true)
  const leave = () => {
    UI.clearBox()
    // Touches stay locked from the clearing of the boxes until go runs, so no tap lands in
    // between.
    const unlock = lockTouch()
    const go = () => {
      unlock()
      ways.find((way) => way.id === id)?.go()
    }
    callLaterTwice(go)
  }
  callLaterTwice(inSession(leave))
}

/*
 * Offers the player another game in a box and counts the help once followPlayer reports back.
 * Settings, a stored time, a limit and a random draw decide whether show opens anything. The
 * offered entry and the caller's callbacks wait in module variables, so a new offer replaces the
 * one before it.
 */
import { DEBUG } from '../../../../framework/runtime/build'
import { put } from '../../../../framework/runtime/events'
import { functions } from '../../../../framework/runtime/functions'
import { getLocalStorage } from '../../../../framework/runtime/storage'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import { CommonUtils } from '../commonUtils'
import { GameSettings } from '../gameSettings'
import { followPlayer, type PromoGameEntry } from './promoGames'

interface HelpCallbacks {
  /** The help counts. */
  success?(entry: PromoGameEntry): void
  update?(entry: PromoGameEntry, box: HelpGameBox): void
}

const timeKey = 'gameHelpTime'
const countKey = 'helpGameTimes'

let pending: PromoGameEntry | undefined
let callbacks: HelpCallbacks = {}

const followHelp = functions.once(() => followPlayer(countHelp))

/** Now and then asks the player to help by looking into another game. */
export class HelpGameBox extends UIComponent {
  constructor() {
    super()
    this.skinName = 'GameHelpSkin'
  }

  /** The box, when it is time for one. */
  static show(given: HelpCallbacks = {}): HelpGameBox | undefined {
    if (!GameSettings.boolean('helpGameOpen') || !isDue()) return undefined
    const entry = HelpGameBox.getHelpGameItem(GameSettings.getCurrentNum(countKey))
    if (!entry) return undefined
    followHelp()
    callbacks = given
    pending = entry
    waitSeconds(GameSettings.int('helpGameCd'))
    const box = UI.openBox(HelpGameBox)
    given.update?.(entry, box)
    return box
  }

  /** Each game stands for as many of the day's offers as it says. */
  static getHelpGameItem(used: number): PromoGameEntry | undefined {
    // The running total turns counts into ranges: with times 2 and 3, used 0 and 1 give the first
    // game, 2 to 4 the second, and 5 gives none. An entry without times is never picked.
    let total = 0
    const entries: PromoGameEntry[] = GameSettings.get('helpGame', [])
    return entries.find(({ times = 0 }) => used + 1 <= (total += Number(times)))
  }

  override onReady(): void {
    this.tap('ignoreBtn', () => {
      pending = undefined
      UI.remove(this)
    })
    this.tap('getBtn', () => {
      if (pending && DEBUG) countHelp()
      else if (pending) CommonUtils.navigateToMiniProgram(pending, 'help')
      UI.remove(this)
    })
  }
}

function isDue(): boolean {
  const now = Date.now()
  const next = getLocalStorage().getInt(timeKey)
  const firstWait = GameSettings.int('helpGamePreCd')
  // With no stored time, or one from another day, the wait starts afresh and this call offers
  // nothing.
  if (firstWait > 0 && (!next || !CommonUtils.isSameDay(next, now))) {
    waitSeconds(firstWait)
    return false
  }
  if (now < next) return false
  const limit = GameSettings.get(countKey)
  if (limit && GameSettings.getCurrentNum(countKey) >= Number(limit)) return false
  // Draws a whole number from 0 to 100; at a rate of 0.2, those up to 20 pass.
  return Math.floor(Math.random() * 101) <= 100 * GameSettings.float('helpRate', 0.2)
}

function waitSeconds(seconds: number): void {
  getLocalStorage().setInt(timeKey, Date.now() + seconds * 1000)
}

function countHelp(): void {
  const entry = pending
  if (!entry) return
  // Cleared before the callback, so a repeated report for the same offer counts nothing.
  pending = undefined
  callbacks.success?.(entry)
  GameSettings.doAction(countKey)
  put('refresh_moregame_item')
}

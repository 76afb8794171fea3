import { resources } from '../../../../engine/resource/resourceManager'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { setInterval } from '../../../../framework/runtime/timers'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import { PropModel } from '../../../core/items/propModel'
import { isReply, mergedRequest } from '../../../core/net/requests'
import { screens } from '../../../core/session/screens'
import { isOver } from '../../../core/time/gameDay'
import { DuelKind } from '../../../shared/arena'
import { ticketPrice } from '../prices'
import { getArenaInfo, getArenaMode, isInArena } from '../state'
import { ArenaReadyView, type Match } from './arenaReadyView'

const PICTURES = 4
const TICKS = 10
const TICK = 200

const refuse = (key: string): undefined => {
  screens.tooltip(tr(key))
  return undefined
}

/** Asks for a rival and lets the player see that one is looked for. */
export class ArenaSearchView extends UIComponent {
  declare img_role: Image

  static async show(): Promise<void> {
    const found = await ArenaSearchView.search()
    // Who has left the arena meanwhile is led into no duel.
    if (found && isInArena()) UI.openBox(new ArenaSearchView(), found.match, found.type)
    else put('unlock_arena_fight')
  }

  /** Nothing when there is no duel to be had; the player knows why. */
  static async search(): Promise<{ match: Match; type: DuelKind } | undefined> {
    const info = getArenaInfo()
    const isCross = getArenaMode() === 'cross'
    if (isCross && (!info || isOver(info.end ?? 0))) return refuse('main@actIsEnd')
    if (isCross && !isOver(info?.start ?? 0)) return refuse('main@activityClose')
    const type = (info?.num ?? 0) > 0 ? DuelKind.free : DuelKind.ticket
    const { propId, num } = ticketPrice()
    if (type === DuelKind.ticket && !PropModel.hasEnough(propId, num)) return refuse('arena@noTime2')
    const match = await mergedRequest(isCross ? 'ac.caa' : 'nar.b', { type })
    return isReply(match) && match.tId ? { match, type } : undefined
  }

  constructor() {
    super()
    this.skinName = 'ViewHuashanSearchSkin'
  }

  override onReady(match: Match, type: DuelKind): void {
    const movie = ['lunjian_1_ske_json', 'lunjian_1_tex_png', 'lunjian_1_tex_json']
    resources.defineGroup('lunjian_match', movie)
    resources.loadGroup('lunjian_match').catch(() => {})
    let frame = 0
    const turn = () => {
      if (frame === TICKS) {
        UI.remove(this)
        UI.openBox(new ArenaReadyView(), match, type)
        return
      }
      this.img_role.source = `img_lunjian_role_${(frame++ % PICTURES) + 1}_png`
    }
    turn()
    // Ends with the view: nobody is led into a fight from elsewhere.
    this.disposeArr.push(setInterval(turn, null, TICK))
  }

  /** The arena behind it can only be touched again after the duel. */
  onAndroidBack(): void {}
}

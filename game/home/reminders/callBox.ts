import type { Label } from '../../../engine/text/label'
import { tr } from '../../../framework/data/locale'
import { errorHandler } from '../../../framework/net/errorHandler'
import { setInterval } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { OpenModule } from '../../core/openers/openModule'
import { getMissionGroup } from '../../core/scenes/missions'
import { setGGotoEnabled } from '../../ui/gotoPointer/gotoPointer'
import { UIOpen } from '../../ui/views/uiOpen'
import { jumpTo } from '../../world/router/jumpTo'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** The player wants to be left alone. */
    remove_invite: true
  }
}

/** Those under which guides stand still. */
const open = new Set<CallBox>()

/** Calls the player away to a fight. Without an answer it closes by itself. */
export abstract class CallBox extends UIComponent {
  declare lbl_limit_time: Label

  /** Guides wait until the last of these boxes has closed. */
  static openOverGuides(box: CallBox, push: object): void {
    setGGotoEnabled(false)
    open.add(box)
    UIOpen.openBox(box, push).exit(() => {
      open.delete(box)
      if (!open.size) setGGotoEnabled(true)
    })
  }

  abstract onYes(): void

  removeMe(): void {
    UI.remove(this)
  }

  protected waitFor(seconds: number): void {
    this.tap('btn_yes', this.onYes, this)
    this.tap('btn_no', this.removeMe, this)
    this.on('remove_invite', this.removeMe, this)
    let left = seconds
    this.everySecond(() => {
      this.lbl_limit_time.text = tr('main@autoRefuse', { sec: left })
      if (left-- <= 0) this.removeMe()
    })
  }

  protected everySecond(tick: () => void): void {
    setInterval(tick, null, 1000, this.disposeArr)
    tick()
  }
}

/** To a level of the world: through its region, or into the sect that lives there. */
export function goToMission(id: number): void {
  const sect = getMissionGroup(id)
  if (!sect) OpenModule.jumpToWb(id)
  // Inside nobody but its own members may fight.
  else jumpTo(id % 2 ? `group_out_${sect}` : 'group_in_')
}

/** Players hear why a way is closed. */
export const follow = (way: () => unknown): void =>
  void (async () => {
    await way()
  })().catch(errorHandler)

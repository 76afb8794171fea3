import type { Disposable } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { tooltipTR } from '../../../framework/ui/tooltip'
import type { SwitchName } from '../../core/const/switches'
import { funOpen } from '../../core/gates/funOpen'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** A page of the shop has nothing left to show, or leads elsewhere. */
    QUIT_RECHAGE: true
  }
}

/** What a page sells is switched off: the whole shop closes with it. */
export function quitShopWith(name: SwitchName): Disposable {
  return funOpen.watch(name, (isOpen) => {
    if (isOpen) return
    tooltipTR('main@kickUserTip')
    put('QUIT_RECHAGE')
  })
}

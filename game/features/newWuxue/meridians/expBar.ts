import type { ProgressBar } from '../../../../engine/ui/controls'
import type { Group } from '../../../../engine/ui/group'
import { tr } from '../../../../framework/data/locale'
import type { Component } from '../../../../framework/ui/component'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { PropModel } from '../../../core/items/propModel'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { closed } from '../../../ui/growth/closed'
import { UIOpen } from '../../../ui/views/uiOpen'
import { type Conversion, conversionOf, type ExpState, TalentExpBox } from './talentExpBox'

/** Parts of the page that has the bar; a tap on it says what it is for. */
type ExpBarView = Component & {
  pro: ProgressBar & { lbl_type: Label }
  grp_tianfuTip: Group
  lbl_tip: Label
}

interface ExpBarOptions {
  kind: Conversion
  route: string
  hint: string
  held: () => number
  /** After every conversion that the player has seen. */
  converted: () => unknown
  /** The bar is not full, or no more. */
  settled?: () => unknown
}

/** Experience that the server makes things of whenever its bar is full and the player looks at it. */
export class ExpBar {
  constructor(
    private readonly view: ExpBarView,
    private readonly options: ExpBarOptions,
  ) {
    const { pro, grp_tianfuTip: tip } = view
    tip.visible = false
    view.tap(pro, () => {
      tip.visible = !tip.visible
    })
  }

  refresh(): void {
    this.show()
    this.convert()
  }

  private show(): void {
    const { view, options } = this
    const { full, type } = conversionOf(options.kind)
    const held = options.held()
    view.pro.labelFunction = () => `${held}/${full}`
    view.pro.maximum = full
    view.pro.value = held
    view.pro.lbl_type.text = type
    view.lbl_tip.text = tr(options.hint, { value: full })
  }

  private readonly convert = singly(async () => {
    const { view, options } = this
    const { full, gain } = conversionOf(options.kind)
    const state = (): ExpState => ({ value: options.held(), lv: PropModel.getNum(gain.propId) })
    while (view.isEnter && options.held() >= full) {
      const before = state()
      if (!isReply(await paidRequest(options.route)) || !view.isEnter) return
      await closed(UIOpen.openBox(new TalentExpBox(), options.kind, before, state()))
      if (!view.isEnter) return
      this.show()
      options.converted()
    }
    if (view.isEnter) options.settled?.()
  })
}

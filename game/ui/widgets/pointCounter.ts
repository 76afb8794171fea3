import type { Label } from '../../../engine/text/label'
import type { UIElement } from '../../../engine/ui/uiElement'
import type { Disposable } from '../../../framework/runtime/disposable'
import type { UserInfoEvents } from '../../core/const/events'
import { PropModel } from '../../core/items/propModel'
import { OpenModule } from '../../core/openers/openModule'
import { getUserField } from '../../core/player/userField'
import { Countdown } from '../../core/time/countdown'
import { disposeNull } from '../../core/view/delays'
import { growsBackTo } from '../../models/regrowth'
import { PropId } from '../../shared/propIds'

/** Points that grow back one by one, and what refills them. */
const kinds = {
  tourPoint: { prop: PropId.tourPoint, refill: PropId.tourItem, changed: 'tourPoint_nextTime_change' },
  invitePoint: {
    prop: PropId.invitePoint,
    refill: PropId.inviteItem,
    changed: 'invitePoint_nextTime_change',
  },
} as const
type PointKind = keyof typeof kinds

interface View {
  disposeArr: Disposable[]
  on(event: keyof typeof UserInfoEvents, handler: () => void): unknown
}

/** Says how many points there are; without any, when the next one comes. `icon` stands before the number. */
export function showPoints(view: View, kind: PointKind, label: Label, icon: UIElement): void {
  const { prop, changed } = kinds[kind]
  let clock: Disposable | null = null
  const show = () => {
    clock = disposeNull(clock)
    const { point, nextTime } = getUserField(kind)
    icon.visible = icon.includeInLayout = point > 0
    if (point > 0) label.text = `${point}/${growsBackTo(prop)}`
    else clock = new Countdown({ component: label, endTime: nextTime, format: 'hh:mm:ss' })
  }
  show()
  view.on(changed, show)
  view.disposeArr.push(PropModel.watchNum(prop, show), { dispose: () => clock?.dispose() })
}

/** Leads to the thing in the bag that refills them, or to where there is one. */
export function refillPoints(kind: PointKind): void {
  const { refill } = kinds[kind]
  if (PropModel.hasEnough(refill, 1, true)) void OpenModule.openBag('bagdetail', PropModel.get(refill)!)
}

import { DisplayObject } from '../../../engine/display/displayObject'
import { Event } from '../../../engine/events/event'
import type { Group } from '../../../engine/ui/group'
import { UIElement } from '../../../engine/ui/uiElement'
import { singleton } from '../../../framework/runtime/singleton'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { designScale } from '../../core/util/design'
import { addDisposableListener } from '../../core/util/disposables'
import { callLaterTwice } from '../../core/view/delays'
import { setShownInLayout } from '../../core/view/layout'
import { setHtmlText } from '../../core/view/richText'
import { UIOpen } from '../views/uiOpen'
import { setListData } from '../widgets/listData'
import { PropItem } from './propItem'
import type { PropItemData } from './propItemData'
import { refreshImageSources } from './refreshImageSources'

/** Markup, in which words of players must have gone through `escapeMarkup`; a view of its own; or rewards. */
export type TipContent = string | DisplayObject | PropItemData[]

interface Place {
  x: number
  y: number
}

export interface Tip {
  target: DisplayObject
  content: TipContent
  /** Off, a view stays where it stood on the screen. */
  autoPosition: boolean
  /** Below the target for anything but "up". */
  direction: string
  offset?: Place | null
}

const margin = 10
const COLUMNS = 4
const rules = ['top', 'bottom', 'left', 'right', 'horizontalCenter', 'verticalCenter'] as const

/** Where views stood on the screen before they were first shown as a tip. */
const formerPlaces = new WeakMap<DisplayObject, Place>()

/** Explains what was tapped, beside it. There is only one. */
export class RewardTipView extends UIComponent {
  declare rect1: DisplayObject
  declare grp_reward: Group
  declare lbl_content: Label
  declare list_rewords: List
  declare grp_cusContent: Group
  private tip: Tip | null = null

  static show(
    target: DisplayObject,
    content: TipContent,
    autoPosition = true,
    direction = 'up',
    offset?: Place | null,
  ): void {
    const view = singleton(RewardTipView)
    // What is open already would not be made ready again.
    UI.remove(view)
    view.tip = { target, content, autoPosition, direction, offset }
    UIOpen.openBox(view)
  }

  constructor() {
    super()
    this.skinName = 'CommonRewardTipSkin'
  }

  override onReady(): void {
    const { tip } = this
    if (!tip) return
    refreshImageSources(this)
    this.list_rewords.itemRenderer = PropItem
    const close = () => UI.remove(this)
    this.disposeArr.push(addDisposableListener(tip.target, Event.REMOVED_FROM_STAGE, close))
    this.tap(this.rect1, close)
    this.showContent(tip)
    this.place(tip)
    // It has its size when the layout has settled.
    this.disposeArr.push(callLaterTwice(() => this.place(tip)))
  }

  override onExit(): void {
    this.grp_cusContent?.removeChildren()
    this.tip = null
  }

  private showContent({ content, autoPosition }: Tip): void {
    const { lbl_content: label, list_rewords: list, grp_reward: box, grp_cusContent: holder } = this
    const isView = content instanceof DisplayObject
    setShownInLayout(label, typeof content === 'string')
    setShownInLayout(list, Array.isArray(content))
    setShownInLayout(box, !isView)
    setShownInLayout(holder, isView)
    if (typeof content === 'string') setHtmlText(label, content)
    else if (Array.isArray(content)) setListData(list, content, { maxNum: COLUMNS })
    else {
      if (!autoPosition && content.parent && !formerPlaces.has(content)) rememberPlace(content)
      Object.assign(content, { x: 0, y: 0, visible: true })
      holder.addChild(content)
    }
  }

  private place(tip: Tip): void {
    const { grp_reward: box, grp_cusContent: holder } = this
    const { content, autoPosition, offset } = tip
    const isView = content instanceof DisplayObject
    const former = isView && !autoPosition && formerPlaces.get(content)
    const place = former
      ? holder.parent!.toLocal(former.x, former.y)
      : this.placeBeside(tip, isView ? holder : box)
    Object.assign(isView ? holder : box, { x: place.x + (offset?.x ?? 0), y: place.y + (offset?.y ?? 0) })
  }

  /** Above or below the target, and inside the screen. */
  private placeBeside({ target, direction }: Tip, box: Group): Place {
    const corner = target.toGlobal(0, 0)
    const { x, y } = this.toLocal(corner.x, corner.y)
    const fit = designScale()
    const width = target.width * target.scaleX * (target.parent?.scaleX ?? 1) * fit
    const height = target.height * target.scaleY * (target.parent?.scaleY ?? 1) * fit
    const inside = (at: number, size: number, room: number) =>
      Math.max(margin, Math.min(at, room - size - margin))
    return {
      x: inside(x + width / 2 - box.width / 2, box.width, this.width),
      y: inside(direction === 'up' ? y - box.height - margin : y + height + margin, box.height, this.height),
    }
  }
}

/** Its layout must not pull it away from where the tip puts it. */
function rememberPlace(view: DisplayObject): void {
  formerPlaces.set(view, view.toGlobal(0, 0))
  if (!(view instanceof UIElement)) return
  for (const rule of rules) if (!Number.isNaN(view[rule])) view[rule] = 0
}

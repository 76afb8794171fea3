import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { Scroller } from '../../../engine/ui/scroller'
import { put } from '../../../framework/runtime/events'
import { setTimeout } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { setSessionValue } from '../../core/session/sessionValues'
import type { RewardEntry } from '../../core/types/records'
import { gGotoAllEnd } from '../gotoPointer/gotoPointer'
import { CRPPropItem } from '../items/crpPropItem'
import type { PropItemData } from '../items/propItemData'
import { setListData } from '../widgets/listData'
import { playMovie } from '../widgets/playMovie'
import { rewardCells } from './rewardCells'
import { motion } from './rewardFlight'
import { oneByOne, type RevealTimes, RewardReveal } from './rewardReveal'

const columns = 4
/** From so many rewards on they need the whole height. */
const many = 9
/** While the box comes in. */
const beginning = 200

/** Those on the screen: whoever waits until the player has seen his rewards waits for the last. */
const open = new Set<RewardDisplay>()

/** Shows what the player has won, cell by cell. A first tap shows the rest at once, the next one closes. */
export abstract class RewardDisplay extends UIComponent {
  declare rect1: Image
  declare scr: Scroller
  declare list: List
  declare grp: Group
  declare img_title: Image
  declare lbl_des?: Label
  declare contentNode?: Group

  protected cells: PropItemData[] = []
  private reveal: RewardReveal | null = null

  /** The height of the window to the cells when there are many. */
  protected abstract readonly fullHeight: number
  /** Rewards that were changed into something else stand behind all others. */
  protected abstract readonly isChangedLast: boolean

  protected timesOf(cells: readonly PropItemData[]): RevealTimes {
    return oneByOne(cells)
  }

  protected showRewards(rewards: readonly RewardEntry[]): void {
    gGotoAllEnd()
    this.tap(this.rect1, this.onSpTap, this)
    this.cells = rewardCells(rewards, this.isChangedLast)
    const { list, contentNode } = this
    list.itemRenderer = CRPPropItem
    list.useVirtualLayout = false
    setListData(list, this.cells, { maxNum: columns, donotReset: true })
    if (rewards.length >= many) this.grp.height = this.fullHeight
    open.add(this)
    setSessionValue('RewardShow', true)
    setTimeout(() => this.showEffect(), null, beginning, this.disposeArr)
    if (!contentNode) return
    const [x, y] = [this.width / 2, this.img_title.y + 60]
    playMovie({ movie: 'effect_common_ske_json', parent: contentNode, x, y, context: this })
  }

  override onExit(): void {
    this.reveal?.dispose()
    open.delete(this)
    setSessionValue('RewardShow', open.size > 0)
    put('common_reward_closed')
    super.onExit()
    motion(this.cells)
  }

  private showEffect(): void {
    this.reveal = new RewardReveal([this.list], {
      timesOf: (cells) => this.timesOf(cells),
      appears: (cell) => this.showRowOf(cell),
      rest: 100,
      done() {},
    })
    this.reveal.start()
  }

  private showRowOf({ y, height }: CRPPropItem): void {
    const { list, scr } = this
    list.scrollV = Math.max(list.scrollV, y + height - scr.height)
  }

  onSpTap(): void {
    if (this.reveal?.isOn) this.reveal.dispose()
    else UI.remove(this)
  }
}

import type { DisplayObject } from '../../../engine/display/displayObject'
import { TouchEvent } from '../../../engine/display/touch'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { Disposable } from '../../../framework/runtime/disposable'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { ActivityManager } from '../../core/activity/activityManager'
import { FunKey } from '../../core/const/funKey'
import { PropId } from '../../core/const/items'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { isGmMode } from '../../core/session/accountFlags'
import { Countdown } from '../../core/time/countdown'
import { serverNow } from '../../core/time/serverClock'
import { addDisposableListener } from '../../core/util/disposables'
import { disposeNull } from '../../core/view/delays'
import { isDescendantOf, setShownInLayout } from '../../core/view/layout'
import type { ActivityRecord } from '../../shared/userRecord'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { getServerListText } from '../../world/events/serverListText'
import { openEvent } from './eventWays'

/** Events of several servers, or of the own one. */
export type ActivityTab = 'sv' | 'personal'

interface LoopActivity {
  name: string
  /** The name in its picture; that of the activity by default. */
  icon?: string
  tab: ActivityTab
  /** Listed only once it has begun. */
  fromStart?: true
  redName: string
  moduleKey?: FunKey
}

const activities: readonly LoopActivity[] = [
  {
    name: 'palace',
    icon: 'visitcapital',
    tab: 'personal',
    fromStart: true,
    redName: '夜探汴京',
    moduleKey: FunKey.visitCapital,
  },
  {
    name: 'crossPalace',
    icon: 'visitcapital',
    tab: 'sv',
    fromStart: true,
    redName: '跨服夜探汴京',
    moduleKey: FunKey.visitCapital,
  },
  { name: 'crossGuildBattle', tab: 'sv', redName: '跨服武林大会' },
  { name: 'crossArena', tab: 'sv', redName: '跨服论剑' },
  { name: 'practice', icon: 'bloodybattle', tab: 'sv', redName: '血战极意门' },
  { name: 'yumenPass', tab: 'sv', redName: '跨服令牌本', moduleKey: FunKey.crossToken },
  { name: 'heroLand', tab: 'sv', redName: '侠客岛' },
  { name: 'tomb', tab: 'personal', redName: '古墓禁地' },
  { name: 'crossTomb', icon: 'tomb', tab: 'sv', redName: '跨服古墓禁地' },
]

/** What is won more of than elsewhere. */
const kinds: readonly number[] = [PropId.bc, PropId.ArmIntensify, PropId.qianghuashi]

function isListed({ name, fromStart }: LoopActivity): boolean {
  const record = ActivityManager.getActivity(name)
  const now = serverNow()
  return !!record && now < (record.awardEnd ?? record.end) && !(fromStart && now < record.start)
}

const serversOf = (name: string) => (ActivityManager.getActivity(name)?.servers ?? []) as number[]

/** The large events that are open or about to be, each with its time and the way to it. */
export class LoopActivityPanel extends UIComponent {
  static show(tab: ActivityTab): LoopActivityPanel {
    return UIOpen.openBox(new LoopActivityPanel(), tab)
  }

  declare list_activity: List
  declare img_activity: Image

  constructor() {
    super()
    this.name = 'LoopActivityPanel'
    this.skinName = 'FullCommonActivity2Skin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(tab: ActivityTab = 'personal'): void {
    this.img_activity.source = `title_rushtop_${tab === 'personal' ? 7 : 8}_png`
    this.list_activity.itemRenderer = LoopActivityItem
    const shown = activities.filter((activity) => activity.tab === tab)
    const rebuild = () => setListData(this.list_activity, shown.filter(isListed))
    const names = activities.map(({ name }) => name)
    ActivityManager.onActivityModify(names, ['open'], rebuild, this, this.disposeArr)
    ActivityManager.onActivityTimer(names, ['awardEnd'], rebuild, this, this.disposeArr)
    rebuild()
    this.tap('btn_close', () => UI.remove(this))
  }
}

class LoopActivityItem extends Item {
  declare img_bg: Image
  declare tip: RedPointView
  declare icon_kuafu: Image
  declare img_type: Image
  declare g_server: Group
  declare lbl_server: Label
  declare btn_server: DisplayObject
  declare grp_tips_server: Group
  declare lbl_server_des: Label
  declare g_other: Group
  declare lbl_time: Label
  declare g_over: Group
  private countdown: Disposable | null = null

  override onReady(): void {
    this.disposeArr.push(addDisposableListener(this, TouchEvent.TAP, this.onTapHandler, this))
  }

  override onExit(): void {
    this.countdown = disposeNull(this.countdown)
  }

  override onDataUpdate(activity: LoopActivity | null): void {
    this.countdown = disposeNull(this.countdown)
    const record = activity && ActivityManager.getActivity(activity.name)
    for (const part of [this.icon_kuafu, this.img_type, this.g_other, this.g_over]) part.visible = false
    this.g_server.visible = this.grp_tips_server.visible = false
    if (!activity || !record) return
    const { name, icon = name.toLowerCase(), tab, redName } = activity
    this.img_bg.source = `img_loopactivity_${icon}_png`
    this.tip.funName = redName
    if (tab === 'sv' && record.servers) this.showServers(serversOf(name))
    const kind = kinds.indexOf(Number(record.mapType))
    this.img_type.visible = kind >= 0
    if (kind >= 0) this.img_type.source = `tip_loopactivity_kuafu_${kind + 1}_png`
    this.showTime(record)
  }

  private showServers(servers: number[]): void {
    const { str, isAll } = getServerListText(servers, 1)
    this.lbl_server.text = str
    setShownInLayout(this.btn_server as Group, !isAll)
    this.g_server.visible = this.icon_kuafu.visible = true
  }

  private showTime({ start, end }: ActivityRecord): void {
    const now = serverNow()
    this.g_over.visible = now >= end
    this.g_other.visible = now < end
    if (now >= end) return
    const isAwaited = now < start
    this.countdown = new Countdown({
      component: this.lbl_time,
      endTime: isAwaited ? start : end,
      trKey: isAwaited ? 'main@eventing3' : 'main@eventing2',
      isAct: true,
      complete: () => this.onDataUpdate(this.data),
    })
  }

  private onTapHandler({ target }: TouchEvent): void {
    const { grp_tips_server: tip } = this
    const { name, moduleKey } = this.data as LoopActivity
    if (isDescendantOf(target as DisplayObject, this.btn_server as Group)) {
      tip.visible = !tip.visible
      if (tip.visible) this.lbl_server_des.text = getServerListText(serversOf(name), 2).str
      return
    }
    tip.visible = false
    if (isGmMode() || !moduleKey || FunUnlockManager.i.isOpen(moduleKey, true)) openEvent(name)
  }
}

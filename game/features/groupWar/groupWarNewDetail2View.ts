/*
 * Shows the war for the place of first disciple: who holds it, how he fares, what can be won, and
 * a button that leads to him. Opening first asks the server about the gate, then a tick each
 * second redraws countdown, health and button from the war's times and the last known state. While
 * the war runs, that state is asked for again on even seconds. News of the event redraws
 * everything at once, and the end of the war closes the box.
 */
import { Event } from '../../../engine/events/event'
import type { Image } from '../../../engine/ui/image'
import type { UIElement } from '../../../engine/ui/uiElement'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { pull, put } from '../../../framework/runtime/events'
import { time } from '../../../framework/runtime/time'
import { setInterval, setTimeout } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import type { CheckBox } from '../../../framework/ui/widgets/toggles'
import { isReply, singly } from '../../core/net/requests'
import { OpenModule } from '../../core/openers/openModule'
import { getUserField } from '../../core/player/userField'
import { getMonsterPower } from '../../core/scenes/monsterPower'
import { getGroupMissionId, getGroupNpc, NpcPosition } from '../../core/scenes/sects'
import { leftSeconds } from '../../core/time/gameDay'
import { serverNow } from '../../core/time/serverClock'
import { addDisposableListener } from '../../core/util/disposables'
import { DEEP_GREEN, DEEP_RED } from '../../core/view/colours'
import { setForeignText } from '../../core/view/richText'
import { FightType } from '../../shared/fight'
import { withCloudLoading } from '../../ui/loading/withLoading'
import type { CommonRoleComp } from '../../ui/people/commonRoleComp'
import { BGMoHuBehavior } from '../../ui/views/bgMoHuBehavior'
import { setEnabled, setGrey } from '../../ui/widgets/greyed'
import { setListData } from '../../ui/widgets/listData'
import { getMapCd } from '../../world/bosses/missionBossList'
import { standingIn } from '../../world/delegates/standingIn'
import {
  getGroupWarInfo,
  getGroupWarMissionMs,
  getGroupWarMissionOwner,
  isGroupEventRemind,
  reqGroupMissions,
  setGroupEventRemind,
} from '../../world/events/eventSchedule'
import { jumpTo } from '../../world/router/jumpTo'
import { GWNPropItem, warAwards } from './warAwards'

/** How things stand before a gate. */
interface GateState {
  ms?: { hp: number; maxHp: number }[]
}

/**
 * Two kinds of nothing are kept apart: undefined means that no usable answer came, and an empty
 * state means that the gate is no longer listed, which counts as beaten during the war.
 */
async function askGate(sect: number): Promise<GateState | undefined> {
  const reply = await reqGroupMissions(sect)
  // Where nobody stands any more the server has nothing to tell.
  return isReply(reply) ? (reply.l[getGroupMissionId(sect, false)] ?? {}) : undefined
}

/** The player is on the road, or only his place is kept there. */
const isSeen = () => pull<unknown>('in_group_scene', -1) === true

/** The level changes behind the clouds. */
async function passGate(): Promise<void> {
  await wait(500)
  put('fight_switch_scene')
  await wait(300)
}

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, null, ms))

const [comingColour, runningColour] = [DEEP_RED, DEEP_GREEN]
const clock = 'hh:mm:ss'

/** Who wants to be first disciple of a sect, how he fares, and the way to him. */
export class GroupWarNewDetail2View extends UIComponent {
  declare rect: UIElement
  declare img_bg: Image
  declare cop_boss: CommonRoleComp
  declare img_jisha: Image
  declare pro_hp: UIElement & { value: number; lbl_name: Label }
  declare lbl_playName: Label
  declare lbl_zhanli_1: Label
  declare lbl_countdown: Label
  declare list_1: List
  declare reborn_check: CheckBox
  declare btn_rank: Button
  declare btn_go: Button

  /** Opens one box, however often it is asked for. */
  static readonly show = singly(async (sect: number = getUserField('group')) => {
    if (!sect || UI.hasUIComponent(GroupWarNewDetail2View)) return
    const state = await askGate(sect)
    // The war is looked up after the wait, since the box has nothing to count down to without it.
    // If the gate gave no answer, the box still opens, with an empty state.
    if (getGroupWarInfo()) UI.openBox(new GroupWarNewDetail2View(sect, state))
  })

  constructor(
    private readonly sect: number,
    private state: GateState = {},
  ) {
    super()
    this.skinName = 'PanelMenpaiChallengeSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  private get mission(): number {
    return getGroupMissionId(this.sect, false)
  }

  private get monster(): number {
    return Number(getGroupWarMissionMs(this.sect))
  }

  override onReady(): void {
    const { sect, monster, mission, cop_boss, list_1 } = this
    this.on('group_war_close', () => UI.remove(this))
    this.on('event_info_change', () => {
      // The tick follows at once, so countdown and button do not lag behind the new times for up
      // to a second.
      this.refresh()
      this.tick()
    })
    const remind = () => setGroupEventRemind(this.reborn_check.selected)
    this.disposeArr.push(addDisposableListener(this.reborn_check, Event.CHANGE, remind))
    this.tap(this.rect, () => UI.remove(this))
    this.tap(this.btn_rank, () => OpenModule.openGroup(sect, 'GroupRank', 'groupWar'))
    this.tap(this.btn_go, this.go, this)
    const brother = getGroupNpc(sect, NpcPosition.DaShiXiong)
    const lv = getConfig('monster_json', monster)?.lv ?? 0
    this.pro_hp.lbl_name.text = tr(brother?.name ?? '') + tr('main@lv1', { lv })
    cop_boss.setRoleData({ icon: brother?.icon, sex: brother?.sex })
    this.img_bg.source = `bg_mission_${mission}_jpg`
    list_1.itemRenderer = GWNPropItem
    // The interval first fires after a second, so refresh and tick are also called directly below
    // to fill the box right away.
    setInterval(this.tick, this, 1000, this.disposeArr)
    this.refresh()
    this.tick()
  }

  private refresh(): void {
    this.reborn_check.selected = isGroupEventRemind()
    // An empty owner also falls back to the text for nobody.
    setForeignText(this.lbl_playName, String(getGroupWarMissionOwner(this.sect) || tr('main@none')))
    this.lbl_zhanli_1.text = String(getMonsterPower(this.monster))
    setListData(this.list_1, warAwards(this.monster))
  }

  // From second to second

  private tick(): void {
    const war = getGroupWarInfo()
    if (!war) return
    const now = serverNow()
    // The start belongs to the war and the end does not: at exactly st the gate is open, at
    // exactly et the countdown disappears and the button is off.
    if (now < war.st) this.showTime('main@eventing3', war.st, comingColour)
    else if (now < war.et) {
      // Asking on even seconds halves the requests. The answer arrives after this tick has drawn,
      // so it is seen at the next one.
      if (now % 2 === 0) void this.look()
      this.showTime('groupWar@eventing', war.et, runningColour)
    }
    this.lbl_countdown.visible = now < war.et
    this.showGate(war.st <= now && now < war.et)
  }

  private showTime(key: string, until: number, colour: number): void {
    this.lbl_countdown.textColor = colour
    this.lbl_countdown.text = tr(key, { time: time.leftCountdown(leftSeconds(until), clock) })
  }

  private showGate(isAtWar: boolean): void {
    // Without an entry for the gate he counts as having 0 of 100, which during the war means
    // beaten.
    const { hp, maxHp } = this.state.ms?.[0] ?? { hp: 0, maxHp: 100 }
    // Before and after the war the last known health is ignored: he is not beaten and the bar
    // stands at 100. During it, 50 of 200 gives 25.
    const isBeaten = isAtWar && hp === 0
    this.pro_hp.value = isAtWar ? (100 * hp) / maxHp : 100
    this.img_jisha.visible = isBeaten
    setGrey(this.cop_boss, !isBeaten)
    // These are the seconds the player must still wait before this gate, not the function of the
    // same name above. While any are left, they replace the label and keep the button off.
    const wait = leftSeconds(getMapCd(this.mission))
    this.btn_go.label = wait ? time.leftCountdown(wait, clock) : tr('groupWar@challenge')
    setEnabled(this.btn_go, isAtWar && !isBeaten && !wait)
    // The reason is given only when there is no war; in the other cases the picture or the
    // countdown on the button tells it.
    this.btn_go.whyNot = isAtWar ? '' : 'main@activityClose'
  }

  /** What could not be learnt stays as it was. */
  private async look(): Promise<void> {
    const state = await askGate(this.sect)
    // A failed request must not replace the state, or he would look beaten merely because an
    // answer was lost.
    if (state) this.state = state
  }

  // The way there

  private go(): void {
    const { sect } = this
    // Boxes are cleared in every case, even when the player already stands before the gate and
    // nothing else happens.
    UI.clearBox()
    const scene = standingIn()
    // A scene of the right sect is not enough, as a place can be kept there while the player is
    // elsewhere; then he has to travel like anyone else.
    const isThere = scene?.fightType() === FightType.group && scene.groupId === sect && isSeen()
    if (!isThere) void jumpTo(`group_out_${sect}`)
    else if (scene.isIn()) void withCloudLoading(passGate())
  }
}

/*
 * Shows the plan of a guild battle and keeps it up to date while it is open. Two timers drive it:
 * `refresh` follows the round and asks who holds the arenas, `showCoolings` counts down until the
 * player may come back. Both read the shared `GuildBattleData` and can also be set off from
 * outside, by a change of the activity or by `upDate_guildBattle_cd`, so each drops its pending
 * timer before it goes on. A tap on an arena passes `whyNot` before the journey begins.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { partOf } from '../../../../engine/ui/partOf'
import { tr } from '../../../../framework/data/locale'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { put } from '../../../../framework/runtime/events'
import { time } from '../../../../framework/runtime/time'
import { setTimeout } from '../../../../framework/runtime/timers'
import type { RedPointView } from '../../../../framework/ui/redPointView'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { ActivityManager } from '../../../core/activity/activityManager'
import { getGameSetValue, setGameSetValue } from '../../../core/player/gameSet'
import { getUserField } from '../../../core/player/userField'
import { screens } from '../../../core/session/screens'
import { isOver, leftSeconds } from '../../../core/time/gameDay'
import { serverNow } from '../../../core/time/serverClock'
import { timeStamp } from '../../../core/time/timeTexts'
import { GREEN } from '../../../core/view/colours'
import { disposeNull } from '../../../core/view/delays'
import { colorHtml } from '../../../core/view/format'
import { setHeadView } from '../../../core/view/heads'
import { escapeMarkup, setHtmlText } from '../../../core/view/richText'
import { clipMarker, type Marker } from '../../../home/worldMap/marker'
import { DECIDED } from '../../../shared/events/guildBattle'
import type { ActivityRecord } from '../../../shared/userRecord'
import type { CommonActivityRankBar } from '../../../ui/rankBar/commonActivityRankBar'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { standingIn } from '../../../world/delegates/standingIn'
import { openEventPage, showDetailOnce } from '../../../world/events/eventPages'
import { type ServerLine, serversOf, showServerLine } from '../../../world/events/serverLine'
import { canJumpFromActivityScene } from '../../../world/router/leaveScene'
import { GuildBattleResultBox } from '../result/guildBattleResultBox'
import { GuildBattleData } from './guildBattleData'
import { jumpto } from './travel'
import { upkeep } from './upkeep'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** The player may come back to a map at another time. */
    upDate_guildBattle_cd: true
  }
}

/** An arena on the plan. */
type MapButton = Button & { lbl_name: Label; lbl_owner?: Label; grp_cd: Group; lbl_cd: Label }

/** Seconds between two looks at who holds the arenas. */
const LOOK = 3

/**
 * The last second still belongs to the battle: with an end of 1000 it is done from 1001 on, or
 * earlier once the round is decided.
 */
const isDone = ({ end, status }: ActivityRecord) => serverNow() >= end + 1 || status === DECIDED

/** The plan of a battle between guilds: who holds the arenas, and the ways there. */
export class GuildBattleMainPanel extends UIComponent {
  declare com_act: CommonActivityRankBar
  declare btn_rank: Button & { tip: RedPointView }
  declare btn_close: Button
  declare lbl_tip: Label
  declare cop_position: Marker & Image

  private readonly battle = GuildBattleData.Instance
  /**
   * In the order of `mapIds`; the index links a button to its map, its owner and its cooling, and
   * is what `jumpto` is given.
   */
  private maps: MapButton[] = []
  private refreshing: Disposable | null = null
  private cooling: Disposable | null = null
  /** What was asked before the newest look comes too late. */
  private looks = 0

  static show(): GuildBattleMainPanel {
    // A panel that is already open is returned as it is, so there are never two made by this
    // method.
    return UI.getUIComponent(GuildBattleMainPanel) ?? UI.openBox(new GuildBattleMainPanel())
  }

  constructor() {
    super()
    this.skinName = 'PanelGuildBattleInfoSkin'
    this.setName('GuildBattleMainPanel')
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    const { actType, isCross, endScore, mapIds, baseData } = this.battle
    this.currentState = isCross ? 'state_cross' : 'state_local'
    this.maps = mapIds.map((id, at) => {
      // The skin has separate buttons for the two kinds of battle: `btn_0` for one server,
      // `btn_cross_0` for several.
      const button = partOf<MapButton>(this, `btn_${isCross ? 'cross_' : ''}${at}`)!
      button.lbl_name.text = baseData[id]?.name ?? ''
      this.tap(button, () => this.go(at))
      return button
    })
    clipMarker(this.cop_position)
    this.com_act.actType = actType
    setHtmlText(this.lbl_tip, tr('guildBattle@info1', { count: endScore }))
    this.btn_rank.tip.funName = `副本排行_${actType}`
    this.tap(this.btn_close, () => UI.remove(this))
    this.tap(this.btn_rank, () => void openEventPage('detail', actType))
    this.on('upDate_guildBattle_cd', this.showCoolings, this)
    ActivityManager.onActivityModify(actType, null, () => void this.refresh(), null, this.disposeArr)
    if (isCross) showServerLine(this, serversOf(actType), this as unknown as ServerLine)
    // The owners are shared data and may stem from an earlier opening. They are emptied before the
    // first drawing, and `refresh` fetches the present ones.
    this.battle.ownerObj = {}
    this.showCoolings()
    this.showMaps()
    void this.refresh()
    this.disposeArr.push(...showDetailOnce(this.battle, actType))
  }

  override onExit(): void {
    // A timer left running would go on drawing, and asking the server, for a panel that is gone.
    this.refreshing = disposeNull(this.refreshing)
    this.cooling = disposeNull(this.cooling)
    upkeep.onExit()
    super.onExit()
  }

  // How far the battle is

  private async refresh(): Promise<void> {
    // A change of the activity can come while a look is still planned; without this, two chains of
    // looks would run side by side.
    this.refreshing = disposeNull(this.refreshing)
    const turn = ++this.looks
    const { record, actType } = this.battle
    // After the battle the panel stays until the awards end, if the round has such a time.
    if (!record || isOver(record.awardEnd ?? record.end)) {
      UI.remove(this)
      return
    }
    const { start, end } = record
    const now = serverNow()
    const hasBegun = now >= start
    // In seconds; 0 stands for no further look, which is the case once the battle is done.
    let delay = 0
    if (isDone(record)) this.showResult(end)
    else if (hasBegun) {
      // The last look falls on end + 1, when `isDone` becomes true: one second before the end,
      // min(3, 2) gives 2.
      delay = Math.min(LOOK, end - now + 1)
      await this.battle.getOwnerInfo()
      // While the reply was on its way the panel may have closed or a newer look begun; that one
      // draws and plans the next.
      if (!this.isEnter || turn !== this.looks) return
    } else delay = start - now + 1
    // Nobody holds an arena before the battle or after it.
    if (!hasBegun || !delay) this.battle.ownerObj = {}
    this.showMaps()
    if (delay) this.refreshing = setTimeout(this.refresh, this, delay * 1000)
    const phase = hasBegun ? end : start
    // The setting keeps the moment last announced, first the start and then the end, so the event
    // goes out when the phase changes and not at every look.
    if (getGameSetValue(`${actType}_time`) === phase) return
    setGameSetValue(`${actType}_time`, phase)
    put('on_upDate_guildBattle_time')
  }

  /** Once for each battle. */
  private showResult(end: number): void {
    const seen = `${this.battle.actType}_endTime`
    if (getGameSetValue(seen) === end) return
    // Marked as seen by the callback and not here, so a result that could not be shown gets
    // another chance.
    void GuildBattleResultBox.show(() => setGameSetValue(seen, end))
  }

  // The arenas

  private showMaps(): void {
    const { mapIds, ownerObj, guildName, curMapId } = this.battle
    // Hidden first and shown again only if one of the maps is the player's; with `curMapId` 0 it
    // stays hidden.
    this.cop_position.visible = false
    for (const [at, button] of this.maps.entries()) {
      const owner = ownerObj[mapIds[at]!]
      if (button.lbl_owner) {
        // Names are chosen by players and go into a text with markup, so they are escaped before
        // the colour is put around them. Without an owner `name` is empty or undefined, and the
        // text for a free arena is shown.
        const name =
          owner && (owner === guildName ? colorHtml(escapeMarkup(owner), GREEN) : escapeMarkup(owner))
        setHtmlText(button.lbl_owner, name ? tr('guildBattle@zlbh') + name : tr('guildBattle@nobhzl'))
      }
      const isHere = mapIds[at] === curMapId
      button.currentState = isHere ? 'disabled' : 'up'
      if (isHere) this.showPosition(button)
    }
  }

  private showPosition({ horizontalCenter, verticalCenter }: MapButton): void {
    // The marker shares the button's centre across and sits 96 above it: a button at 20 puts it at
    // -76.
    Object.assign(this.cop_position, { visible: true, horizontalCenter, verticalCenter: verticalCenter - 96 })
    setHeadView(this.cop_position, getUserField())
  }

  private showCoolings(): void {
    this.cooling = disposeNull(this.cooling)
    const { battle } = this
    // `mapCd` takes the later of two times, the one in the record and the one noted when the
    // player left.
    const times = battle.mapIds.map((id) => leftSeconds(battle.mapCd(id)))
    for (const [at, { grp_cd, lbl_cd }] of this.maps.entries()) {
      grp_cd.visible = times[at]! > 0
      lbl_cd.text = time.leftCountdown(times[at]!, 'hh:mm:ss')
    }
    // Counts on only while some arena is cooling. After that, a new cooling is noticed when the
    // event calls this method again.
    if (times.some((left) => left > 0)) this.cooling = setTimeout(this.showCoolings, this, 1000)
  }

  private go(map: number): void {
    const refusal = this.whyNot()
    // Inside another activity's scene the player must first be allowed to leave it; elsewhere the
    // journey starts at once.
    if (refusal) screens.tooltip(refusal)
    else if (!standingIn()?.isMMAct() || canJumpFromActivityScene('guildBattle')) void jumpto(map)
  }

  private whyNot(): string | undefined {
    // The order matters: a round that is over is reported as ended even if it was decided early,
    // and the score is named only while its time still runs. Undefined means that nothing about
    // the round forbids entering.
    const { record, endScore } = this.battle
    if (!record || isOver(record.end)) return tr('main@actIsEnd')
    if (!isOver(record.start)) return timeStamp(record.start, 'ACT_TIME') + tr('guildBattle@tip3')
    return record.status === DECIDED ? tr('guildBattle@tip7', { score: endScore }) : undefined
  }
}

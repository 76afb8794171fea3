/*
 * Draws one competition as a card in a list and opens it on a tap. A data update first stops the
 * old countdown, then picks the look by id and either asks for the winner, when the competition is
 * over, or shows its dates with a new countdown. When that countdown ends it runs the update again
 * with the same model, which is how a card passes from running to finished by itself. Cross-server
 * ids use their own set of labels and also list the servers.
 */
import { TouchEvent } from '../../../../engine/display/touch'
import { resources } from '../../../../engine/resource/resourceManager'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { put } from '../../../../framework/runtime/events'
import type { RedPointView } from '../../../../framework/ui/redPointView'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { checkRes } from '../../../core/activity/activityConfigs'
import { ActivityManager } from '../../../core/activity/activityManager'
import { setGameSetValue } from '../../../core/player/gameSet'
import { screens } from '../../../core/session/screens'
import { Countdown } from '../../../core/time/countdown'
import { timeMask, timeStamp } from '../../../core/time/timeTexts'
import { addDisposableListener } from '../../../core/util/disposables'
import { disposeNull } from '../../../core/view/delays'
import { type HeadRecord, type HeadView, setHeadView } from '../../../core/view/heads'
import { setShownInLayout } from '../../../core/view/layout'
import { setForeignText } from '../../../core/view/richText'
import { capitalize } from '../../../core/view/wording'
import { RankDataCache } from '../../../models/rankDataCache'
import type { RushRecord } from '../../../models/rushTop/records'
import type { RushTopModel } from '../../../models/rushTop/rushTopModel'
import { isCrossId } from '../../../shared/entrances'
import { withLoading } from '../../../ui/loading/withLoading'
import { setGrey } from '../../../ui/widgets/greyed'
import type { MovieView } from '../../../ui/widgets/movieView'
import { addPressScaleQuick } from '../../../ui/widgets/pressScale'
import { getServerListText } from '../../../world/events/serverListText'
import { isGuildId } from '../kinds'
import { NewRushTopMainPanel } from '../panel/newRushTopMainPanel'

const PLAIN = 'bg_rushtop_cardFpRank_png'
/** They go by deeds that are not bound to maps of some levels. */
const everywhere = ['expRiseCrossRank', 'guildUpExpRiseCrossRank']
const gleaming = ['battleRank', 'fpRank', 'guildFpRank']

export function backgroundOf({ conf }: RushTopModel): string {
  // An icon the resources don't know falls back to the plain picture, so a new competition can be
  // listed before it has one of its own.
  const name = `bg_rushtop_${conf?.icon}_png`
  return resources.knows(name) ? name : PLAIN
}

/** A competition in the list: its time while it runs, then its winner. */
export class RankActivityListItem extends Item {
  declare g_rank: Group
  declare bg: Image
  declare mv_banner: MovieView
  declare icon_kuafu: Image
  declare img_type: Image
  declare tip: RedPointView
  declare g_1: Group
  declare lbl_date: Label
  declare lbl_daytime: Label
  declare g_3: Group
  declare lbl_limit: Label
  declare lbl_server: Label
  declare btn_server: Image
  declare lbl_date1: Label
  declare lbl_daytime1: Label
  declare grp_tips_server: Group
  declare lbl_server_des: Label
  declare g_2: Group
  declare img_title_bg: Image
  declare cop_head: HeadView
  declare g_flag: Group
  declare img_flag0: Image
  declare lbl_name: Label
  /**
   * Set only while the competition runs; it has to be disposed before it is replaced, or the old
   * one would go on writing to the labels.
   */
  private countdown: Disposable | null = null

  override onReady(): void {
    const { grp_tips_server: tip } = this
    this.disposeArr.push(
      ...addPressScaleQuick(this.g_rank),
      // At its edges, where the badge lies, the card shrinks from under the finger.
      addDisposableListener(this, TouchEvent.TAP, () => void this.open()),
      addDisposableListener(this.btn_server, TouchEvent.TAP, (event: TouchEvent) => {
        // The tap would otherwise go on to the card, which opens the competition, and to the
        // stage, whose listener would hide the tip that was just shown.
        event.stopPropagation()
        tip.visible = !tip.visible
      }),
      addDisposableListener(this.stage!, TouchEvent.TAP, () => {
        tip.visible = false
      }),
    )
  }

  override onExit(): void {
    super.onExit()
    this.countdown = disposeNull(this.countdown)
  }

  override onDataUpdate(model: RushTopModel | null): void {
    // The same card may be given another competition, so what the last one left running or shown
    // goes first, even when there is no new model.
    this.countdown = disposeNull(this.countdown)
    this.grp_tips_server.visible = this.g_2.visible = false
    const { id, p: record } = model ?? {}
    if (!model || !id || !record) return
    const isCross = isCrossId(id)
    this.bg.source = backgroundOf(model)
    setShownInLayout(this.icon_kuafu, isCross)
    this.showKind(id)
    this.tip.funName = id
    const isOver = model.isActOver
    this.g_1.visible = !isOver && !isCross
    this.g_3.visible = !isOver && isCross
    setGrey(this.bg, !isOver)
    // Just battleRank, fpRank and guildFpRank have the moving banner, and it is disposed once they
    // are over.
    this.mv_banner.visible = !isOver && gleaming.includes(id)
    if (this.mv_banner.visible) this.mv_banner.changeMv('rank_banner_1_ske_json', '1', 0)
    else this.mv_banner.dispose()
    if (isOver) {
      void this.showWinner(model)
      return
    }
    if (isCross) this.showServers(id, record)
    this.showTime(record, isCross)
  }

  /** Where both players and guilds are ranked by the same thing. */
  private showKind(id: string): void {
    // For expRank this looks up guildExpRank. The person or group icon is needed only where such a
    // pair exists; guild ids show it without regard to the lookup, and fpRank does not show it at
    // all.
    const hasTwin = !!getConfig<object | null>('activity_rank_json', `guild${capitalize(id)}`)
    setShownInLayout(this.img_type, id !== 'fpRank' && (isGuildId(id) || hasTwin))
    this.img_type.source = `rushtop_icon_${isGuildId(id) ? 'group' : 'person'}_png`
  }

  private showServers(id: string, record: RushRecord): void {
    const isBound = !everywhere.includes(id)
    // A bound competition takes its level range and servers from the mission activity; without one
    // the range text is empty and the record's own servers are used. A range of 50 and 80 reads
    // 50-80.
    const maps = isBound ? ActivityManager.getActivity('mission') : undefined
    const range = maps?.range
    this.lbl_limit.visible = isBound
    this.lbl_limit.text = range ? tr('activity@activityRange', { lv: range.join('-') }) : ''
    const servers = (maps ?? record).servers ?? []
    const { str, isAll } = getServerListText(servers)
    // An empty list shows no text, whatever getServerListText makes of it.
    this.lbl_server.text = servers.length ? str : ''
    this.lbl_server_des.text = getServerListText(servers, 2).str
    this.btn_server.visible = !isAll
  }

  private showTime({ start, end }: RushRecord, isCross: boolean): void {
    const [t1, t2] = [start, end].map((time) => timeStamp(time, 'ACT_TIME'))
    const date = isCross ? this.lbl_date1 : this.lbl_date
    date.text = tr('activity@time1', { t1, t2 })
    // Counts to one second past end, so the update on completion comes when end itself has gone
    // by.
    this.countdown = new Countdown({
      component: isCross ? this.lbl_daytime1 : this.lbl_daytime,
      endTime: end + 1,
      format: timeMask(false),
      trKey: 'main@eventing2',
      complete: () => this.onDataUpdate(this.data),
    })
  }

  /** Asked for apart from the model, whose ranking somebody may be looking at. */
  private async showWinner(model: RushTopModel): Promise<void> {
    const { id } = model
    // Only the first place is wanted, hence max 1. Cross-server competitions have a route of their
    // own, where isSv 0 asks for players rather than servers.
    const [params, route] = isCrossId(id) ? [{ max: 1, isSv: 0 }, 'ac.ck'] : [{ max: 1 }, 'ac.k']
    const { l } = await RankDataCache.getData(id, params, route)
    const [winner] = l
    // The card may show another competition by now.
    if (!winner || this.data !== model || !this.isEnter) return
    const isGuild = isGuildId(id)
    this.g_2.visible = true
    this.g_flag.visible = isGuild
    this.cop_head.visible = !isGuild
    this.img_title_bg.source = `box_rushtop_top_head_${isGuild ? 'guild_' : ''}png`
    // A guild without a flag, or with flag 0, gets picture 1; flag 3 gives img_flag_1_3_png.
    if (isGuild) this.img_flag0.source = `img_flag_1_${winner.flag || 1}_png`
    else setHeadView(this.cop_head, winner as HeadRecord)
    setForeignText(this.lbl_name, String(winner.name ?? ''))
  }

  private async open(): Promise<void> {
    const model = this.data
    if (!model) return
    const { id, isClose, p: record } = model
    // The card may still lie in the list after its competition has closed; the event then lets the
    // list be drawn anew.
    if (isClose || !record) {
      await screens.confirm({ text: 'main@actIsEnd', showNo: false })
      put('rank_activity_list')
      return
    }
    // Keeping the start time rather than a yes or no means that a later round of the same id, with
    // another start, can be told from this one.
    setGameSetValue(id, record.start)
    put('RankActivity_Read')
    await withLoading(checkRes('activity_rank_json'))
    await NewRushTopMainPanel.show(id)
  }
}

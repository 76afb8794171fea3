/*
 * Tells the player that a boss is back or will be soon, and lets him go there or cancel the
 * reminder. onReady fills the labels and starts a refresh of the countdown every second. onYes and
 * onExit both run resetReviveRemind, which ends the reminder on the server if the box is ticked;
 * the promise kept in ending is shared between them. The functions below the class turn the push
 * into texts, a server call or a way, and choose by its type where world bosses and trials differ.
 */
import type { Label } from '../../../engine/text/label'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import type { CheckBox } from '../../../framework/ui/widgets/toggles'
import { openScene } from '../../core/fight/fightScene'
import { isReply, socketRequest } from '../../core/net/requests'
import { uploadLog } from '../../core/report/uploadLog'
import { leftSeconds } from '../../core/time/gameDay'
import { setShownInLayout } from '../../core/view/layout'
import { DailyBossList } from '../../models/bosses/dailyBossList'
import { GuildBossList } from '../../models/bosses/guildBossList'
import { PracticeBossList } from '../../models/bosses/practiceBossList'
import type { TrialBoss } from '../../models/bosses/trialBoss'
import { YumenPassManager } from '../../models/bosses/yumenPassManager'
import { startGGotoByKey } from '../../ui/gotoPointer/gotoPointer'
import { MissionBossList } from '../../world/bosses/missionBossList'
import { subscribeRevive } from '../../world/bosses/reminders'
import { CallBox, follow, goToMission } from './callBox'
import { isTrial, trialRow, trials } from './trials'

export interface BossRevival {
  /** "main" for those of the world, else a trial. */
  type: string
  /** The level or trial, and who returns there. */
  cId: number
  bId: number
  /** Server seconds; without it the boss is back already. */
  nextTime?: number
}

const patience = 30

const missionRow = (id: number) => getConfig('mission_json', id)

/** A boss whom the player awaits is back, or soon will be. */
export class ReviveRemindBox extends CallBox {
  declare lbl_pos: Label
  declare lbl_name: Label
  declare lbl_front: Label
  declare lbl_time: Label
  declare lbl_back: Label
  declare check_remind: CheckBox
  /**
   * Stays unset when onReady got no push and closed the box, which is why resetReviveRemind checks
   * it although its type says it is there.
   */
  private push!: BossRevival
  /** The server is told once that the player wants no more of it. */
  private ending: Promise<boolean> | null = null

  constructor() {
    super()
    this.skinName = 'PanelCommonRemindSkin'
  }

  override onReady(push?: BossRevival): void {
    if (!push) {
      this.removeMe()
      return
    }
    this.push = push
    this.lbl_pos.text = placeOf(push)
    this.lbl_name.text = bossOf(push)
    this.waitFor(patience)
    this.everySecond(() => this.showTime())
  }

  override onExit(): void {
    // The box leaves without waiting for the answer. If onYes has already succeeded, ending still
    // holds its promise and nothing is sent again.
    void this.resetReviveRemind()
    super.onExit()
  }

  /** Takes the reminder off if the player wants no more of it, and goes on once the server knows. */
  async resetReviveRemind(goOn?: () => void): Promise<void> {
    if (this.push && this.check_remind.selected) {
      // Calls during a request, or after a successful one, await the same promise. A false answer
      // clears it, so that the next yes asks anew, and skips goOn, so that the box stays open.
      this.ending ??= endReminder(this.push)
      if (!(await this.ending)) {
        this.ending = null
        return
      }
    }
    goOn?.()
  }

  onYes(): void {
    void this.resetReviveRemind(() => {
      this.removeMe()
      follow(() => goTo(this.push))
    })
  }

  private showTime(): void {
    // With 12 seconds left, lbl_time shows 12 and the unit. From 0 on, lbl_back gets its text and
    // the two countdown labels leave the layout.
    const left = leftSeconds(this.push.nextTime ?? 0)
    if (left > 0) this.lbl_time.text = `${left}${tr('main@sec')}`
    else this.lbl_back.text = tr('main@bossFuhuo')
    for (const label of [this.lbl_front, this.lbl_time]) setShownInLayout(label, left > 0)
  }
}

function placeOf({ type, cId }: BossRevival): string {
  if (type === 'main') {
    // The mission row points to its region by groupId; without a row, region 0 is looked up, and
    // without a region the name key is empty.
    const region = getConfig('mission_region_json', missionRow(cId)?.groupId ?? 0)
    return `${tr('main@jianghu')}-${tr(region?.name ?? '')}`
  }
  // A type that is no trial is looked up among the daily bosses. Rows of yumenPass give their
  // place in area, not in name.
  const row = trialRow(isTrial(type) ? type : 'dailyFb', cId)
  return tr((type === 'yumenPass' ? row?.area : row?.name) ?? '')
}

function bossOf(push: BossRevival): string {
  const { name, lv } = getConfig('monster_json', push.bId) ?? {}
  if (name && lv) return tr(name) + tr('main@lv1', { lv })
  // A missing name or a level of 0 does not stop the box: it is logged with the whole push, and
  // the name stays empty.
  void uploadLog(`boss fuhuo no monster ${JSON.stringify(push)}`)
  return ''
}

/** Whoever has the boss in a list sees there that he is not awaited any more. */
const awaited: Partial<Record<string, (id: number) => TrialBoss | undefined>> = {
  dailyFb: (id) => DailyBossList.i.getModel(id),
  guildFb: (id) => GuildBossList.i.getModel(id),
  practice: (id) => PracticeBossList.i.getModel(id),
  yumenPass: (id) => YumenPassManager.Instance.getBossModel(id),
}

/** False when the server refused. */
async function endReminder({ type, cId, bId }: BossRevival): Promise<boolean> {
  if (type === 'main') {
    // cId selects the level and bId the boss in it; if none has that id, the first of the level
    // stands in. With no boss at all there is nothing to end, which counts as success.
    const bosses = MissionBossList.i.getBossList().filter(({ missionC }) => missionC.id === cId)
    const boss = bosses.find(({ id }) => id === bId) ?? bosses[0]
    return !boss || subscribeRevive(boss, false)
  }
  // A boss model found in a list makes the change itself. Otherwise, as with heroLand, which has
  // no entry in awaited, the request goes out directly, with the bossId of the trial's row instead
  // of the bId of the push.
  const known = awaited[type]?.(cId)
  if (known) return known.changeRevive(0)
  const boss = isTrial(type) && trialRow(type, cId)?.bossId
  return !boss || isReply(await socketRequest('u.sns', { type, bId: boss, isCheck: 0 }))
}

function goTo({ type, cId }: BossRevival): unknown {
  if (isTrial(type)) return trials[type].open(cId)
  // From level 1203 to 1204 of the same region, a pointer shows the player the way; from further
  // off or another region, goToMission takes him.
  const here = openScene()?.cId
  const isNextDoor =
    !!here &&
    missionRow(Number(here))?.groupId === missionRow(cId)?.groupId &&
    Math.abs(Number(here) - cId) <= 1
  return isNextDoor ? startGGotoByKey(`guide_enter_mission_c|${cId}`) : goToMission(cId)
}

/*
 * Shows a training room and plays its blows on the client. The static enter asks the delegate for
 * a snapshot and opens the panel with it; onReady then starts an interval, at once or by way of
 * the slower arrival after a login. Each round renews the time and lets drill play a turn from the
 * shared memory of rests and targets, which taps and deaths change too. Another room is loaded
 * into the same panel, and leaving stops the interval and releases the pictures.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { errorHandler } from '../../../../framework/net/errorHandler'
import { display } from '../../../../framework/runtime/display'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { put } from '../../../../framework/runtime/events'
import { time } from '../../../../framework/runtime/time'
import { setInterval, setTimeout } from '../../../../framework/runtime/timers'
import { UI } from '../../../../framework/ui/ui'
import { ComponentType } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import type { Fighter, HeadPlace, PlayedLog } from '../../../battle/fighter'
import type { FightHeadBase } from '../../../battle/heads/fightHeadBase'
import { FightPanel, type Tap } from '../../../battle/panel/fightPanel'
import { inRow, roomyPeoplePlace, roomyPlace } from '../../../battle/roster/slots'
import { isInGroupScene } from '../../../core/fight/fightScene'
import { OpenModule } from '../../../core/openers/openModule'
import { isGuideStepPending, showFunGuideOnce } from '../../../core/player/guides'
import { getOwnFighterData } from '../../../core/player/players'
import { getPositionTitle } from '../../../core/player/sectPosition'
import { getUserField } from '../../../core/player/userField'
import { ModuleClickEvent } from '../../../core/report/statEvents'
import { statClick } from '../../../core/report/statReport'
import { inSession } from '../../../core/session/onSessionEnd'
import { getSessionValue, setSessionValue } from '../../../core/session/sessionValues'
import { isOver } from '../../../core/time/gameDay'
import { serverNow } from '../../../core/time/serverClock'
import { randomItem } from '../../../core/util/lists'
import { getSafeArea } from '../../../core/util/safeArea'
import { disposeNull } from '../../../core/view/delays'
import { getStageWidthIn, isVisibleOnStage, keepFitted, reachEdges } from '../../../core/view/layout'
import { fetchSettleRewards, getHangTs, getMaxSettleTime } from '../../../models/newWuxue/idle'
import { getTrainIncome } from '../../../models/newWuxue/trainIncome'
import { type FighterId, FightHeadType, FightType } from '../../../shared/fight'
import { FunKey } from '../../../shared/funKey'
import { PropId } from '../../../shared/propIds'
import { HOUR } from '../../../shared/time'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { CommonLookBox } from '../../../ui/people/lookBox'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { IncomeRateItem } from '../../../ui/views/incomeRate'
import { ModuleBehavior } from '../../../ui/views/moduleBehavior'
import { setListData } from '../../../ui/widgets/listData'
import { addPressScale } from '../../../ui/widgets/pressScale'
import { Journey } from '../../../world/router/journey'
import { drill, turnMs } from '../drill'
import type { Tick } from '../strikes'
import { trainRoomDelegate as delegate } from './trainRoomDelegate'

type Head = FightHeadBase

const rooms = 8
/** From then on there is something to fetch. */
const firstSeconds = 30
/** The first scene after a login comes up slowly, under the login's cover. */
const arrival = { view: 2000, event: 1600, start: 1000 }
const startMs = 500
/** Only for the eye: what training brings is claimed elsewhere. */
const prizes = { 101: 50_000, 105: 50_000, 109: 5 }
/**
 * A text, so it cannot be mistaken for the numbered trainees and monsters.
 */
const watcher = 'settle_npc'
/**
 * The same name goes out with the click and is answered by getComp, so the two have to stay equal.
 */
const guide = 'guide_lgf_shouyi'

/**
 * Given to the fighters' places and the watcher's alike, so that both are counted from the same
 * height.
 */
const firstRow = 252

/** Of several ways in only the last one leads to a room. */
let entries = 0

/** A room in which members of a sect train while they are away. Nothing that happens here has to be told to the server. */
export class TrainRoomPanel extends FightPanel {
  declare btn_switch: Button
  declare list_all1: List
  declare img_shouyi: Image
  declare img_rect: Image
  declare lbl_time: Label
  declare grp_gains: Group
  declare grp_time: Group
  declare grp_settle: Group
  declare grp_hint: Group
  declare lbl_hint: Label

  /**
   * Who strikes when and at whom. It outlasts a single round: a new map each time would make
   * everybody ready at every turn.
   */
  private readonly memory = new Map<FighterId, Tick>()
  /**
   * Null until the rounds begin, and again after the panel is left.
   */
  private ticker: Disposable | null = null
  /** Training has just begun, and brings nothing yet. */
  private isFresh = false
  /**
   * Set by onReady, used up by the first initView.
   */
  private isFirst = false

  static async enter(room: number): Promise<void> {
    // Taken before the wait, so that a journey begun meanwhile can be noticed afterwards.
    const journey = Journey.current
    // Of two calls in a row the first holds 1 and finds entries at 2 when its answer comes, so it
    // gives up. The delegate already carries the room of the second.
    const entry = ++entries
    delegate.cId = room
    delegate.groupId = getUserField('group')
    const snapshot = await delegate.reconnect()
    // Asked again, or on his way elsewhere by now.
    if (entry !== entries || !journey.isWanted()) return
    if (!snapshot) {
      put('goto_module', 'world', true)
      return
    }
    // A panel still open from an earlier visit goes first, so that two do not play at the same
    // time.
    UI.remove(TrainRoomPanel)
    UI.openBox(new TrainRoomPanel(FightType.settle, snapshot, delegate, 'FullLiangGongFangSkin'))
    statClick(ModuleClickEvent.liangongfang)
  }

  // In

  override onReady(): void {
    const isFirst = getSessionValue('wait_enter_game_evt') === 1
    // In place before super.onReady, because initView reads it.
    this.isFirst = isFirst
    this.list_all1.itemRenderer = IncomeRateItem
    super.onReady()
    // Only hidden, they would be back with the next function that opens.
    for (const part of [this.g_log, this.btn_more]) if (part) display.removeFromParent(part)
    // Added to what the skin says, so this may run only once for a panel.
    for (const part of [this.grp_gains, this.grp_settle]) part.top += getSafeArea().top
    keepFitted(this, () => this.fit())
    addPressScale(this.img_shouyi, this)
    this.tap(this.img_shouyi, () => {
      void OpenModule.openSettle('reward')
      put('btn_click', { name: guide })
    })
    this.tap(this.btn_switch, () => OpenModule.openSettle('change', delegate.groupTrainroomC.group))
    this.on('change_settle_room', this.changeRoom, this)
    // Only members train here, and he may have left his sect in another window.
    this.on('user_group_change', () => this.onBack(true))
    // The guide is marked as shown only if its step is pending. When it is shown, arrive leaves
    // out the window with the gains, so the two do not compete.
    const isGuided = isGuideStepPending(FunKey.guaji) && showFunGuideOnce(FunKey.guaji)
    // Fills in the time at once; the first round comes only after the delay and one more turn.
    this.timeTick()
    if (isFirst) void this.arrive(isGuided)
    else void this.delayFun(() => this.begin(), startMs)
  }

  /** On low screens the room is smaller than the screen. */
  private fit(): void {
    const width = getStageWidthIn(this.btn_switch)
    // The button moves by half of what the width gains: at 750 it stands at 636, at 850 at 686.
    this.btn_switch.x = width - 114 - (width - 750) / 2
    reachEdges(this.img_rect)
  }

  /** The first place after a login: the player hears what he has gained, and the courtyard opens beneath. */
  private async arrive(isGuided: boolean): Promise<void> {
    this.my?.setUserInfo(getOwnFighterData())
    // Used up right away, so that the next visit takes the ordinary way in.
    setSessionValue('wait_enter_game_evt', 0)
    // Also when the player is somewhere else by then: the login's cover waits for it.
    setTimeout(
      inSession(() => put('enter_game_evt')),
      null,
      arrival.event,
    )
    // An absence of exactly an hour counts. The wait holds back the rounds and the change of
    // module, but not the event above, whose timer already runs.
    if (!isGuided && serverNow() - getHangTs() >= HOUR) await this.showGains()
    await this.delayFun(() => {
      this.begin()
      if (ModuleBehavior.getCurModule() !== 'group') put('goto_module', 'group', true)
    }, arrival.start)
  }

  private showGains(): Promise<unknown> {
    // Listened for before the window is asked for, so that the event cannot slip by.
    const isReady = new Promise((resolve) => this.on('settle_reward_ready', resolve))
    // Nobody waits for a window that does not open.
    return Promise.race([isReady, OpenModule.openSettle('reward').catch(errorHandler)])
  }

  private begin(): void {
    // A second call keeps the running interval; two of them would double the pace.
    this.ticker ??= setInterval(this.roundTick, this, turnMs)
  }

  override initView(first = true): void {
    // The first call after a login shows just the room and calls again after 2000 ms. The flag is
    // lowered beforehand, or the second call would wait as well.
    if (this.isFirst) {
      this.isFirst = false
      this.showRoom()
      void this.delayFun(() => this.initView(first), arrival.view)
      return
    }
    super.initView(first)
    this.showRoom()
  }

  private showRoom(): void {
    const { cId: room, isMyPraticeRoom: isOwn } = delegate
    this.img_rect.source = delegate.res()
    const income = getTrainIncome(room).filter(({ propId }) => propId !== PropId.shaLuZhi)
    setListData(this.list_all1, income)
    this.grp_time.visible = this.grp_settle.visible = isOwn
    // The hint is for rooms with a higher number than the player's own: from room 2 he sees it in
    // room 3, but not in room 1.
    this.grp_hint.visible = !isOwn && getUserField('hangId') < room
    const { groupPosition, name } = delegate.groupTrainroomC
    const { group, sex } = getUserField()
    this.lbl_hint.text = tr('main@groupTrainroomLock', {
      0: getPositionTitle(group, sex, groupPosition),
      1: name,
    })
  }

  private async changeRoom(room: number): Promise<void> {
    const former = delegate.cId
    // Set before the request, since reconnect reads the room from here.
    delegate.cId = room
    const snapshot = await delegate.reconnect()
    // Another room may have been asked for while this answer was on its way. Then the delegate
    // belongs to the later request and must be left as it is.
    if (!this.isEnter || delegate.cId !== room) return
    // Refused: the old scene is still on show, so the delegate has to name its room again.
    if (!snapshot) delegate.cId = former
    else {
      this._data = snapshot
      this.initView(true)
    }
  }

  // While somebody trains

  /** How long the player has trained, and how much has come together. */
  timeTick(): void {
    const begin = getHangTs()
    // If the start lies ahead of the server's clock, the time stays at zero instead of going
    // negative.
    const trained = Math.max(0, serverNow() - begin)
    const isFull = isOver(begin + getMaxSettleTime())
    this.lbl_time.text = isFull ? tr('main@PracticeFull') : time.leftCountdown(trained, 'hh:mm:ss')
    // 299 seconds show the first picture, 300 the second, a full hour the third.
    const heap = trained < 300 ? 1 : trained < HOUR ? 2 : 3
    this.img_shouyi.source = `icon_liangongfang_shouyi_${heap}_png`
    const wasFresh = this.isFresh
    this.isFresh = trained <= firstSeconds
    // Runs once, on the step past 30 seconds. Whoever enters at 45 was not fresh in this panel, so
    // nothing is fetched for him here.
    if (wasFresh && !this.isFresh) void fetchSettleRewards(true)
  }

  roundTick(): void {
    this.timeTick()
    // The time above goes on while the panel is hidden or not yet built; the blows do not.
    if (!this._isReady || !this._hasInitView || !isVisibleOnStage(this)) return
    // In a room that is not his own the player is left out and merely watches the others.
    const own = delegate.isMyPraticeRoom ? [this.my] : []
    drill(this, [...own, ...this.playerList], this.memory, 0)
  }

  /** The player may choose on whom he trains, and look at the others. */
  override async selectTarget(...[id = 0, sceneId, role, head]: Tap): Promise<void> {
    if (sceneId !== delegate.sceneId() || id === this._myId || !this.canSelect(id)) return
    // The memory keeps its target here, so a tap beside the heads does not interrupt the training.
    if (!head) this.setMyTarget(0)
    else if (role?.type === FightHeadType.Player)
      void CommonLookBox.show({ uId: role.uId!, name: role.name, sId: role.sId }, 'look', head)
    else if (delegate.isMyPraticeRoom && role?.type === FightHeadType.Monster) {
      // The next turn takes its target from the memory; setMyTarget alone would not redirect the
      // blows. Before the first turn there is no tick to change.
      const tick = this.memory.get(this._myId)
      if (tick) tick.target = id
      this.setMyTarget(id)
    }
  }

  override fighterDie(head: Head, log?: PlayedLog | null, attacker: FighterId | null = null): void {
    // With another box open the flying prizes would cross it, so they are left out.
    const isAlone = UI.getUIComponentAll(ComponentType.Box).length === 1
    if (attacker === this._myId && delegate.isMyPraticeRoom && isAlone && isVisibleOnStage(head)) {
      const won = Object.entries(prizes).map(([propId, num]) => ({ propId: Number(propId), num }))
      // Measured before super.fighterDie gets hold of the head.
      const from = head.toGlobal(head.anchorOffsetX, head.anchorOffsetY)
      CommonRewardPanel.motion(won, [], this.img_shouyi, from)
    }
    // Whoever aimed at the fallen one has to choose anew. Otherwise he would go back to it if it
    // stood up before his next turn.
    for (const tick of this.memory.values()) if (tick.target === head.id) tick.target = 0
    super.fighterDie(head, log, attacker)
  }

  override getNPCShowList(): Fighter[] {
    const { npc } = delegate
    if (!npc) return []
    return [{ id: watcher, type: FightHeadType.CommonNpc, cId: npc.npc, hp: 1, maxHp: 1, sort: 0 }]
  }

  override plotTick(): void {
    const { npc } = delegate
    if (!npc || !this._plotDelegate?.canPlotTick()) return
    this._plotDelegate.plot([{ role: 2, cId: npc.npc, desc: randomItem(npc.plot).plot, dir: 1 }])
  }

  override getPos(slot: number): HeadPlace {
    return roomyPlace(slot, firstRow)
  }

  override getNPCPos(slot: number): HeadPlace {
    return roomyPeoplePlace(slot, firstRow, this.maxCount / inRow)
  }

  override guildMvChange(): void {}

  override onGetVisible(): boolean {
    return false
  }

  override getComp(name: string | DisplayObject): string | DisplayObject {
    // While the panel is covered the guide gets no picture from here, and the base class answers.
    return name === guide && isVisibleOnStage(this) ? this.img_shouyi : super.getComp(name)
  }

  // Out

  /** Only the player's own wish leads home: whoever is taken elsewhere has another place to go to. */
  override onBack(clicked = false): boolean {
    // The target depends on the sect at this moment: a player who has just lost his is led to the
    // map instead.
    if (clicked && !isInGroupScene()) {
      UI.clearBox()
      put('goto_module', getUserField('group') ? 'group' : 'groupMap', true)
    }
    UI.remove(this)
    return true
  }

  override reconnectError(): void {
    UI.remove(this)
  }

  override onExit(): void {
    // Stopped first, so that no round reaches a panel that is being taken down.
    this.ticker = disposeNull(this.ticker)
    super.onExit()
    // All eight, not just the current one, because changeRoom may have shown several rooms in one
    // visit.
    const pictures = Array.from({ length: rooms }, (_, at) => `bg_liangongfang_rect_${at + 1}_jpg`)
    releaseFeatureRes('settle', pictures, ['menpai_box_1'])
  }
}

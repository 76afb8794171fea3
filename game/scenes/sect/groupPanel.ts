/*
 * Shows the home of a sect and leads the player into it, between its two levels and out again.
 * Entering loads the pictures and the war times, asks the server through the shared
 * groupSceneDelegate, and only then opens the panel with the snapshot it got. Once open, taps pass
 * through selectTarget, which first tries to meet the person and falls back to the attack of the
 * base class. The delegate holds the sect and the level for all of this, so what is shown depends
 * on its state as well as on the panel's own.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import { resources } from '../../../engine/resource/resourceManager'
import { errorHandler } from '../../../framework/net/errorHandler'
import { put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { time } from '../../../framework/runtime/time'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../../framework/ui/uiComponent'
import type { Fighter } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import type { Tap } from '../../battle/panel/fightPanel'
import type { TalkAnswer } from '../../core/flow/talks'
import { getUserField } from '../../core/player/userField'
import { UserInfoService } from '../../core/player/userInfoService'
import { getGroupMissionId, loadGroupTimeInfo, NpcPosition } from '../../core/scenes/sects'
import { getSessionValue, setSessionValue } from '../../core/session/sessionValues'
import { isOver, leftSeconds } from '../../core/time/gameDay'
import { loadPictures } from '../../core/util/loadPictures'
import { registerGlobal } from '../../core/util/registerGlobal'
import { callLaterTwice } from '../../core/view/delays'
import { isVisibleOnStage } from '../../core/view/layout'
import { type FighterId, type FightSnapshot, FightType, FightHeadType as Kind } from '../../shared/fight'
import type { SectRow } from '../../shared/tables'
import { stepOnce } from '../../ui/gotoPointer/gotoPointer'
import { withLoading } from '../../ui/loading/withLoading'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { CommonLookBox } from '../../ui/people/lookBox'
import { ModuleBehavior } from '../../ui/views/moduleBehavior'
import { floatBob } from '../../ui/widgets/tweenEffects'
import { groupSceneDelegate } from '../../world/delegates/groupSceneDelegate'
import { getGroupWarChallengeTime } from '../../world/events/eventSchedule'
import { Journey } from '../../world/router/journey'
import { jumpTo } from '../../world/router/jumpTo'
import { GroupBuildingView } from '../../world/sect/groupBuildingView'
import { answerAtGate, askAtGate } from './gate'
import { GroupEventDelegate, herald } from './groupEventDelegate'
import { meetBrother, meetMaster, meetYoungest, positionOf } from './people'
import { SectLevels } from './sectLevels'

const guidedPosition = 'guide_group_pos'
/** The home of the player's own sect, whichever it is. */
const ownHome = 199_999
/**
 * Defining, loading and releasing must use the same name, for example menpai_group_7 for sect 7.
 */
const picturesOf = (sect: number) => `menpai_group_${sect}`

/** The home of a sect: strangers are stopped before its gate, and members live behind it. */
export class GroupPanel extends SectLevels {
  static enter(sect: number): Promise<unknown> {
    return jumpTo(`group_in_${sect}`)
  }

  /** False: he may not come back yet, and knows it. */
  static async enter1(
    sect: number,
    isInner = true,
    target = 0,
    btype?: 1 | 2,
    callback?: () => void,
  ): Promise<boolean> {
    if (groupSceneDelegate.cding(getGroupMissionId(sect, isInner))) return false
    // Held from before the first wait, so that later checks ask about this trip and not about one
    // begun meanwhile.
    const journey = Journey.current
    // The shared delegate is pointed at the new sect and level only when this runs, right before
    // the request that relies on them. A target of 0 is stored as undefined.
    const ask = () => {
      groupSceneDelegate.setIsIn(isInner)
      Object.assign(groupSceneDelegate, { groupId: sect, target: target || undefined, btype })
      return groupSceneDelegate.reconnect(false)
    }
    let snapshot: FightSnapshot | undefined
    try {
      resources.defineGroup(picturesOf(sect), groupSceneDelegate.loadRes(sect))
      // A picture that is missing keeps nobody out.
      const pictures = loadPictures(picturesOf(sect)).catch(() => {})
      await withLoading([pictures, loadGroupTimeInfo()])
      snapshot = await journey.enter(ask, () => groupSceneDelegate.leave())
    } catch (error) {
      if (journey.isWanted()) errorHandler(error)
    }
    // If the player has chosen another way meanwhile, neither the panel nor the world map may open
    // over it. The result is still true, because false is kept for the cooldown alone.
    if (!journey.isWanted()) return true
    if (snapshot) {
      callback?.()
      singleton(UserInfoService).groupTop = snapshot.groupTop
      setSessionValue('wb_fp', getUserField('fp'))
      UI.showPanel(new GroupPanel(FightType.group, snapshot, groupSceneDelegate, 'MenpaiBgSkin'))
    } else {
      void jumpTo('none')
      put('goto_module', 'world', true)
      tooltipTR('main@enterGroupFail')
    }
    return true
  }

  // In

  override onReady(): void {
    this.nameModule()
    this.event = new GroupEventDelegate(this, groupSceneDelegate)
    // Only one panel may remain, so every other one is removed before the base class sets this one
    // up.
    for (const panel of UI.getUIComponentAll<UIComponent>(ComponentType.Panel))
      if (panel !== this) UI.remove(panel)
    const { comp_innerMap: inner, comp_outMap: outer, btn_switch_out: wayOut, btn_map: map } = this
    wayOut.img_title.source = 'tip_sect_out_png'
    outer.btn_switch.img_title.source = 'tip_sect_in_png'
    super.onReady()
    this.makeRoom()
    for (const way of [wayOut, outer.btn_switch, map])
      this.disposeArr.push(floatBob(way.img_arrow, { offsetY: 10 }))
    // The way out switches at once, while the way in goes through enterGate, where a guard may
    // stop him.
    this.tap(wayOut, () => this.switchScene())
    this.tap(outer.btn_switch, this.enterGate, this)
    this.tap(map, () => {
      put('btn_click', { name: 'guide_group_map_btn_c' })
      put('goto_module', 'groupMap', true)
    })
    // Tapping the ground selects target 0 without a role, which selectTarget passes straight to
    // the base class.
    for (const ground of [inner.img_bg_1, outer.img_bg])
      this.tap(ground, () => this.selectTarget(0, groupSceneDelegate.sceneId()))
    this.on('user_group_change', this.nameModule, this)
    this.on('event_open_change', () => this.onTick())
    inner.container.addChild(new GroupBuildingView(this.groupId))
    this.on('in_group_scene', () => true)
    put('show_group', this.groupId)
    // The flag asks for one talk with the master and is cleared before that talk is scheduled, so
    // the next entry does not repeat it. Steps meant for every entry belong above this return.
    if (!getSessionValue('open_zhangmen')) return
    setSessionValue('open_zhangmen', 0)
    this.disposeArr.push(callLaterTwice(() => meetMaster(this.groupId)))
  }

  /** Bars and buttons ask whether this is home. */
  private nameModule(): void {
    const isHome = this.groupId === getUserField('group')
    // This runs again when the player's sect changes, so the former name is removed first;
    // otherwise the panel would carry both.
    this.removeBehaviorsByType('module')
    this.addBehavior(new ModuleBehavior(isHome ? 'group' : `group_${this.groupId}`))
  }

  /** He stands before the gate of that sect. */
  isBefore(sect: number): boolean {
    return this.groupId === sect && groupSceneDelegate.isOut()
  }

  /** Members of other sects are stopped. */
  private enterGate(): void {
    put('btn_click', { name: 'guide_btn_group_in' })
    const own = getUserField('group')
    const guards = this.monsterList.filter(
      ({ userType, hp }) => userType === Kind.GroupDefMonster_Npc && hp > 0,
    )
    // The living guard with the smallest x does the asking. Sorting works on the filtered copy, so
    // monsterList keeps its order. Without a guard, or without a sect of his own, the player walks
    // straight in.
    const [guard] = guards.sort((one, other) => one.x - other.x)
    if (!own || own === this.groupId || !guard) void this.switchScene()
    else void this.selectTarget(guard.id, groupSceneDelegate.sceneId(), guard.getUserInfo, guard)
  }

  // Taps

  override async selectTarget(...tap: Tap): Promise<void> {
    const [id = 0, sceneId, role, head] = tap
    // A tap may refer to the level he has just left; it is dropped, since its id belongs to
    // another scene.
    if (sceneId !== groupSceneDelegate.sceneId()) return
    if (!role || id === this._myId || !this.meet(id, role, head)) await super.selectTarget(...tap)
  }

  /** False: he is attacked where the place allows it. */
  private meet(id: FighterId, role: Partial<Fighter>, head?: FightHeadBase | null): boolean {
    const { groupId } = this
    const tellWar = () => this.event?.onGroupWarAttackTap()
    // The herald has to be tested first, because he is a common NPC too and his string id would be
    // turned away in the next branch.
    if (id === herald) tellWar()
    else if (role.type === Kind.CommonNpc) {
      // Whom a quest has put here speaks for it.
      if (typeof id !== 'number') return false
      const position = positionOf(role)
      if (position === NpcPosition.XiaoShiDi) meetYoungest(groupId)
      else if (position === NpcPosition.ZhangMen) meetMaster(groupId)
      else meetBrother(groupId, role, tellWar)
    } else if (role.type === Kind.Player && groupSceneDelegate.isIn()) {
      // Inside, other players are looked at and not fought, even if the missing head or uId leaves
      // nothing to open. Before the gate this branch is skipped, and false lets the attack go
      // ahead.
      const { uId, name, sId } = role
      if (head && uId) void CommonLookBox.show({ uId, name, sId }, 'look', head)
    } else if (role.type === Kind.GroupDefMonster_Npc) return this.meetGuard(id, role)
    else if (role.type === Kind.Boss && !isOver(getGroupWarChallengeTime()))
      tooltipTR('main@broChallengeTip', { time: time.leftCountdown(leftSeconds(getGroupWarChallengeTime())) })
    else return false
    return true
  }

  private meetGuard(id: FighterId, role: Partial<Fighter>): boolean {
    const isOwn = this.groupId === getUserField('group')
    if (isOwn && groupSceneDelegate.isTopBoss(role)) tooltipTR('main@canntFightMyGroupDef')
    else if (this._ownerMap.get(id) !== 0) return false
    else askAtGate(this, role, this.groupC)
    return true
  }

  /**
   * The talk calls this with the answer first and then the guard and sect that askAtGate stored in
   * callBkArg, so the order of the parameters matters.
   */
  onLanJieSelect(answer: TalkAnswer, defender: Partial<Fighter>, sect: SectRow): void {
    answerAtGate(this, answer, defender, sect)
  }

  async attack({ id }: Partial<Fighter>): Promise<void> {
    // The guard is looked up again, since he may be gone by the time the answer comes. The base
    // method is called directly; going through this class's selectTarget would meet the guard
    // again and reopen the question.
    const head = id === undefined ? null : this.getMonster(id)
    if (head) await super.selectTarget(id, groupSceneDelegate.sceneId(), head.getUserInfo, head)
  }

  /** Guides find people by their positions, and the other level by its way. */
  override getComp(name: string | DisplayObject): string | DisplayObject {
    if (typeof name !== 'string' || !isVisibleOnStage(this)) return super.getComp(name)
    // Names may carry a value after a bar: guide_group_pos3|5 means position 3 in sect 5. Where a
    // guide's target cannot be found now, the name itself is returned.
    const [what = '', value] = name.split('|')
    const way = groupSceneDelegate.isIn() ? this.btn_switch_out : this.comp_outMap.btn_switch
    if (what === 'guide_group_map_btn_c') return isVisibleOnStage(this.btn_map) ? this.btn_map : name
    if (what === 'guide_btn_group_in') return groupSceneDelegate.isOut() ? way : name
    if (what.startsWith(guidedPosition)) return this.findPerson(what, Number(value)) ?? name
    if (what !== 'guide_enter_mission_c') return super.getComp(name)
    // He is already on the wanted level, so the guide moves one step on. If the value names the
    // other level, the way there is returned. Without a value the number is NaN, which matches
    // neither.
    if (Number(value) === groupSceneDelegate.cId) stepOnce()
    else if (Number(value) === groupSceneDelegate.getSwitchId()) return way
    return name
  }

  private findPerson(what: string, value: number): DisplayObject | undefined {
    // No value, 0 and ownHome all mean the player's own sect. People are found only inside and
    // only in the sect shown here, so guide_group_pos2|199999 finds position 2 when he is at home.
    const sect = !value || value === ownHome ? getUserField('group') : value
    if (sect !== this.groupId || groupSceneDelegate.isOut()) return undefined
    return this.getHeadByPosition(Number(what.slice(guidedPosition.length)))?.clickComp
  }

  // While it stands

  override plotTick(now: number): void {
    const isFree = groupSceneDelegate.isOut() && this._plotDelegate?.canPlotTick()
    // The herald speaks first, and the base class gets its turn only if he had nothing to say.
    if (!isFree || !this.event?.plotTick()) super.plotTick(now)
  }

  override dbVisible(): void {
    super.dbVisible()
    // The movies of both levels rest while the panel is hidden. The countdown is checked as well,
    // because it was dropped on hiding and has to be started anew on return.
    const isSeen = !!isVisibleOnStage(this)
    for (const { mv_1, mv_2, mv_3 } of [this.comp_innerMap, this.comp_outMap])
      for (const movie of [mv_1, mv_2, mv_3]) isSeen ? movie.resume() : movie.pause()
    this.event?.checkGroupWarCountDown()
  }

  // Out

  override onBack(_clicked = false, _keepResult = false, jump = true): boolean {
    if (!this.isEnter) return true
    const go = () => this.leaveBattle(jump)
    // The panel closes whether the server accepted the leave or not, so a failed request cannot
    // hold the player here.
    if (this.needLeave()) this._delegate.leave().then(go, go)
    else go()
    return true
  }

  override reconnectError(): void {
    this.leaveBattle()
    void jumpTo('none')
    put('goto_module', 'world', true)
  }

  override onExit(): void {
    super.onExit()
    const { groupId } = this
    // The pictures of the player's own sect are kept for his next visit; those of another sect are
    // released together with what belongs to its module name from nameModule.
    if (groupId !== getUserField('group')) releaseFeatureRes('', [picturesOf(groupId)], [`group_${groupId}`])
  }
}

registerGlobal('GroupPanel', GroupPanel)

import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { UIElement } from '../../../engine/ui/uiElement'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import type { Disposable } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { setTimeout } from '../../../framework/runtime/timers'
import { Component } from '../../../framework/ui/component'
import { tooltipTR } from '../../../framework/ui/tooltip'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import { UIEvents } from '../../core/const/events'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { getUserField } from '../../core/player/userField'
import { Countdown } from '../../core/time/countdown'
import { isOver } from '../../core/time/gameDay'
import { preloadRes } from '../../core/view/loading'
import { type FighterId, FightHeadType } from '../../shared/fight'
import { FunKey } from '../../shared/funKey'
import { ConditionKind } from '../../shared/world/conditions'
import type { MissionRow, MonsterRow, PlotLine, RegionRow } from '../../shared/world/rows'
import { releaseRes, retainRes } from '../../ui/memory/resourceRelease'
import { floatBob } from '../../ui/widgets/tweenEffects'
import { MissionBossList } from '../bosses/missionBossList'
import type { FightDelegate } from '../delegates/fightDelegate'
import { isLeaveLocked, showLeaveLockTip } from '../router/leaveLocks'
import type { DoorScene } from './doorScene'
import { entryRuleOf, intoTemple } from './entryRules'
import { checkWeapon, drawBoneSword, drawIronSword } from './trials'
import { doorKills, meetsCondition } from './visitor'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    fight_switch_scene: true
    /** Somebody knocks at the temple of chapter 9. */
    tian_long_shi_check: true
  }
}

interface Door extends Button {
  img_title: Image
  img_arrow: Image
  lbl_time: Label
}
type Prop = UIElement & { grp_tip: Group }

const { i: functions } = FunUnlockManager

/** Maps whose door shows itself only when the boss has fallen or the hunt has begun. */
const hidden = [14, 15, 24, 27, 35, 41]
/** Maps whose door tells how many monsters are still to fall. */
const counting = [13, 22, 32, 37, 40]
/** Missions whose people may be fought by a tap. */
const fightingPeople = [2002, 1201, 3001]
const testStone = 'bg_mission_401_1_png'

/** The doors between the two levels of a map, who may pass them, and what their chapters keep beside them. */
export class MissionEntranceView extends Component {
  declare btn_enter: Door
  declare btn_exit: Door
  declare in_node?: Group
  declare out_node?: Group
  declare btn_prop_1?: Prop
  declare btn_prop_2?: Prop
  declare btn_yanbing?: UIElement & { tip1: Group }
  /** That the boss hides, and what a chapter has to say. */
  declare grp_tip?: Group
  declare tzf_tip?: Group
  declare lbl_remind?: Label

  delegate!: FightDelegate
  fightView!: DoorScene

  private cooling: Disposable | null = null
  /** Until when the door that shows is closed. */
  private coolingEnd = 0
  private closed: Door | null = null
  /** Special monsters that lived at the last look; none was taken yet. */
  private specials: number | null = null

  init(delegate: FightDelegate, fightView: DoorScene): void {
    this.delegate = delegate
    this.fightView = fightView
    this.skinName = `ViewMissionEntrance${this.mission.groupId - 1}Skin`
  }

  override onReady(): void {
    const { btn_enter, btn_exit, btn_prop_1, btn_prop_2, btn_yanbing, disposeArr } = this
    const [outer, inner] = this.region?.missionId ?? []
    for (const [door, level] of [
      [btn_enter, inner],
      [btn_exit, outer],
    ] as const) {
      if (inner && level) door.img_title.source = `tip_mission_${level.missionId}_png`
      disposeArr.push(floatBob(door.img_arrow, { offsetY: 10 }))
    }
    btn_exit.anchorOffsetX = 75
    btn_exit.anchorOffsetY = 30
    this.tap(btn_enter, this.enterClick, this)
    this.tap(btn_exit, this.exitClick, this)
    if (btn_prop_1) this.tap(btn_prop_1, this.leftSwordClick, this)
    if (btn_prop_2) this.tap(btn_prop_2, this.rightSwordClick, this)
    if (btn_yanbing) {
      this.tap(btn_yanbing, this.shenbingCheckClick, this)
      disposeArr.push(floatBob(btn_yanbing.tip1, { offsetY: -20, duration: 1000 }))
      retainRes(testStone)
      disposeArr.push({ dispose: () => releaseRes(testStone) })
      void preloadRes(testStone)
    }
    if (this.delegate.cId === 901) this.on('tian_long_shi_check', this.enterTianLongShiIn, this)
    this.on(UIEvents.cmd_switch_scene, this.cmdSwitchScene, this)
    this.refreshView()
    // Whoever comes straight in finds the way out where all others see it.
    this.switchDone()
  }

  // For the scene

  initView(): void {
    if (this.delegate.cId === 1001) tooltipTR('main@wuLiangDuWu')
  }

  /** After every change in the scene. */
  refreshView(): void {
    if (!this.isSetSkin) return
    const { delegate, in_node, out_node } = this
    if (delegate.isMoveScene || delegate.isCloudScene) {
      if (!in_node || !out_node) return
      const isIn = delegate.isIn()
      in_node.visible = isIn
      out_node.visible = !isIn
      if (isIn) this.refreshIn()
      else this.refreshOut()
      this.showCooling(isIn ? this.btn_exit : this.btn_enter, delegate.cId + (isIn ? -1 : 1))
    }
    this.bossVisible()
  }

  /** Inside, the way out takes the first place among the people. */
  switchDone(): void {
    const { btn_exit, delegate, fightView } = this
    if (!delegate.isIn() || !btn_exit?.parent) return
    const place = fightView.getNPCPos(0)
    const point = fightView.grp_1.toGlobal(place.x, place.y)
    const { x, y } = btn_exit.parent.toLocal(point.x, point.y)
    btn_exit.x = x
    btn_exit.y = y
  }

  /** Nothing waits for the end of a fight here. */
  afterFight(): void {}

  getFighter(_id: FighterId): null {
    return null
  }

  selectTarget(_id: FighterId, _sceneId: string): boolean {
    return false
  }

  canFightNpc(id: FighterId): boolean {
    const { cId } = this.delegate
    return fightingPeople.includes(cId) || (cId === 3201 && id === -1)
  }

  // For guides

  getSwitchSceneComp(): UIElement {
    return this.delegate.isIn() ? this.btn_exit : this.btn_enter
  }

  getComp(name: unknown): unknown {
    if (name === 'guide_btn_yanbing_c') return this.btn_yanbing ?? name
    if (this.delegate.cId !== 302) return name
    if (name === 'guide_btn_bajian_skin') return this.btn_prop_1
    const [target, sword] = String(name).split('|')
    if (target !== 'guide_btn_baJian_c') return name
    const wanted = sword === '1' ? this.btn_prop_1 : this.btn_prop_2
    return wanted?.visible ? wanted : this.fightView.getBossHeadList()[0]
  }

  // For the rules of the doors

  isBossDead(): boolean {
    return this.fightView.isBossDead()
  }

  /** Does what the place answers to whoever tries it; answers that nobody passes. */
  provoke(): false {
    void this.fightView.selectTarget(-1, this.delegate.sceneId())
    return false
  }

  sayBoss(desc: string, more: Partial<PlotLine> = {}, priority = 30, keepsEqual = false): void {
    const boss = this.fightView._data.ms.findLast(({ type }) => type === FightHeadType.Boss)
    if (!boss) return
    const line: PlotLine = { role: 3, cId: boss.cId, dir: 2, desc, ...more }
    this.fightView._plotDelegate?.plot([line], priority, keepsEqual)
  }

  /** Never ends when the player leaves first. */
  wait(ms: number): Promise<void> {
    return new Promise((resolve) => setTimeout(resolve, null, ms, this.disposeArr))
  }

  conditionCheck(mission: MissionRow, showTip = true): boolean {
    const isMet = meetsCondition(mission, () => this.isBossDead())
    if (!isMet && showTip && mission.tip) tooltipTR(mission.tip)
    return isMet
  }

  monsterKillNum(mission: MissionRow): number {
    return doorKills(mission)
  }

  // Taps

  async enterClick(): Promise<void> {
    const { inner } = this
    if (isLeaveLocked()) showLeaveLockTip()
    else if (inner) await this.passIf(entryRuleOf(this.mission.groupId)(this, inner))
  }

  exitClick(): void {
    put('fight_switch_scene')
  }

  async enterTianLongShiIn(mission = this.inner): Promise<void> {
    if (mission) await this.passIf(intoTemple(this, mission))
  }

  /** Whoever is after somebody is not asked. */
  cmdSwitchScene(): void {
    if (this.delegate.target || this.delegate.isIn()) this.exitClick()
    else void this.enterClick()
  }

  leftSwordClick(): void {
    void drawBoneSword(this)
  }

  rightSwordClick(): void {
    void drawIronSword(this)
  }

  shenbingCheckClick(): void {
    void checkWeapon(this)
  }

  private async passIf(mayPass: boolean | Promise<boolean>): Promise<void> {
    const { cId } = this.delegate
    if ((await mayPass) && this.isEnter && this.delegate.cId === cId) put('fight_switch_scene')
  }

  // What shows

  /** While their story runs, bosses and door of the first maps wait for their quest. */
  bossVisible(): void {
    const { groupId, task, taskId = 0 } = this.mission
    const [first = 0, last = 0] = task.split(',').map(Number)
    const quest = getUserField<number>('mainTask.id')
    if (groupId > 3 || !last || quest < first || quest > last) return
    for (const part of [this.btn_enter, ...this.fightView.getBossHeadList()]) part.visible = quest >= taskId
  }

  refreshIn(): void {
    const { groupId } = this.mission
    if (groupId === 3) this.refreshSwords()
    if (groupId === 6) this.countClothes()
  }

  refreshOut(): void {
    const { btn_enter, btn_yanbing, inner, mission, out_node } = this
    const { groupId } = mission
    if (groupId === 3) out_node!.visible = functions.isOpen(FunKey.jianzhongEnter)
    if (groupId === 4) {
      btn_enter.visible = functions.isOpen(FunKey.yanbing)
      if (btn_yanbing) btn_yanbing.visible = functions.isOpen(FunKey.yanbing, false, '', 1)
    }
    if (hidden.includes(groupId)) out_node!.visible = this.isBossDead() || (!!inner && doorKills(inner) > 0)
    if (counting.includes(groupId) && inner && !this.coolingEnd) this.countKills(inner)
  }

  private countKills(inner: MissionRow): void {
    const need = Number(inner.condition?.[ConditionKind.kill_monster] ?? 0)
    const has = doorKills(inner)
    const [first] = this.mission.monsterId.split(',')
    const name = getConfig<MonsterRow | null>('monster_json', first)?.name ?? ''
    this.btn_enter.lbl_time.text = has < need ? tr('main@killTip1', { has, need, name: tr(name) }) : ''
  }

  private refreshSwords(): void {
    const { btn_prop_1: skin, btn_prop_2: sword } = this
    if (!skin || !sword) return
    const isSwordHere = functions.isPreNotOpen(FunKey.armBaJian)
    sword.visible = isSwordHere && this.isBossDead()
    skin.visible = isSwordHere ? sword.visible : functions.isPreNotOpen(FunKey.armSkinBaJian)
    skin.grp_tip.visible = functions.canPreDone(FunKey.armSkinBaJian)
    sword.grp_tip.visible = functions.canPreDone(FunKey.armBaJian)
  }

  /** The boss minds when one of the clothes she bathes beside is taken away. */
  private countClothes(): void {
    const { ms } = this.fightView._data
    const living = ms.filter(({ hp }) => (hp ?? 0) > 0)
    const count = living.filter(({ type }) => type === FightHeadType.SpecialMonster).length
    const boss = living.find(({ type }) => type === FightHeadType.Boss)
    const isFewer = this.specials !== null && count < this.specials
    if (isFewer && boss && this.fightView.getFighter(boss.id!))
      this.sayBoss('main@xiaolongnvGuangLiuLiu', {}, 30, true)
    this.specials = count
  }

  /** How long the other level keeps the player out. */
  private showCooling(door: Door, level: number): void {
    const cd = MissionBossList.i.getModel(level)?.getBossList()[0]?.cd ?? 0
    const endTime = isOver(cd) ? 0 : cd
    if (endTime === this.coolingEnd && (!endTime || door === this.closed)) return
    this.cooling?.dispose()
    this.coolingEnd = endTime
    this.closed = door
    const { lbl_time } = door
    this.btn_enter.lbl_time.text = this.btn_exit.lbl_time.text = ''
    if (!endTime) return
    const complete = () => {
      lbl_time.text = ''
      this.coolingEnd = 0
    }
    const trKey = (left: number) => `(${left}${tr('main@sec')})`
    this.cooling = new Countdown({ component: lbl_time, endTime, trKey, complete })
  }

  override onExit(): void {
    this.cooling?.dispose()
    this.coolingEnd = 0
    super.onExit()
  }

  private get mission(): MissionRow {
    return getConfig('mission_json', this.delegate.cId)!
  }

  private get region(): RegionRow | null {
    return getConfig('mission_region_json', this.mission.groupId)
  }

  private get inner(): MissionRow | null {
    const id = this.region?.missionId[1]?.missionId
    return id ? getConfig('mission_json', id) : null
  }
}

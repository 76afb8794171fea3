import type { DisplayObject } from '../../../engine/display/displayObject'
import { resources } from '../../../engine/resource/resourceManager'
import { errorHandler } from '../../../framework/net/errorHandler'
import { on, put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { setTimeout } from '../../../framework/runtime/timers'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { UI } from '../../../framework/ui/ui'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Fighter, HeadPlace } from '../../battle/fighter'
import { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { FightHeadFull } from '../../battle/heads/full'
import { FightPanel, type Tap } from '../../battle/panel/fightPanel'
import { inRow, roomyPeoplePlace, roomyPlace } from '../../battle/roster/slots'
import { UIEvents } from '../../core/const/events'
import { funOpen } from '../../core/gates/funOpen'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { OpenModule } from '../../core/openers/openModule'
import { getUserField } from '../../core/player/userField'
import { UserInfoService } from '../../core/player/userInfoService'
import { uploadLog } from '../../core/report/uploadLog'
import { getSessionValue, setSessionValue } from '../../core/session/sessionValues'
import { loadPictures } from '../../core/util/loadPictures'
import { callLaterTwice, isThrottled } from '../../core/view/delays'
import { isVisibleOnStage, setShownInLayout } from '../../core/view/layout'
import { type FighterId, FightHeadType, type FightSnapshot, FightType } from '../../shared/fight'
import { FunKey } from '../../shared/funKey'
import type { MissionRow } from '../../shared/world/rows'
import { withLoading } from '../../ui/loading/withLoading'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { CommonLookBox } from '../../ui/people/lookBox'
import { attachModule } from '../../ui/views/moduleBehavior'
import type { MovieView } from '../../ui/widgets/movieView'
import { cityDelegate } from '../../world/delegates/cityDelegate'
import type { FightDelegate } from '../../world/delegates/fightDelegate'
import { Journey } from '../../world/router/journey'
import { jumpTo } from '../../world/router/jumpTo'
import { chiefEscort, constable, npcTapCheck, rankTeller, talkToInhabitant } from './cityPeople'
import { RankTipHelper } from './rankTipHelper'

/** A guide shows new players how to fight, and how to pick something up. */
const guideMonster = 30_004
const guideThing = 501
const pickMs = 1000

/** The chat line lies over the menu. */
const aboveMenu = 240
const pictures = 'city_npc_img'

type BadgedButton = Button & { red: RedPointView }

/** The city: players meet here while nothing else holds them, and its people open what they are in charge of. */
export class CityPanel extends FightPanel {
  declare btn_lunjian: BadgedButton
  declare btn_dayanta: BadgedButton
  declare btn_dicedraw: BadgedButton
  declare sceneMv?: MovieView

  /** The people of the place by their rows, as they were last laid out. */
  npcDatas: Record<number, Fighter> = {}
  private tips: RankTipHelper | null = null

  /** The callback runs once it is known whether the player got there. */
  static async enter(callback?: () => void): Promise<void> {
    put(UIEvents.unselect_menu_enter_fight, false, 'city')
    const journey = Journey.current
    let snapshot: FightSnapshot | undefined
    try {
      resources.defineGroup(pictures, [cityDelegate.res()])
      await withLoading(loadPictures(pictures))
      snapshot = await journey.enter(
        () => cityDelegate.reconnect(true),
        () => cityDelegate.leave(),
      )
    } catch (error) {
      if (!journey.isWanted()) return
      errorHandler(error)
      jumpTo('none1')
      callback?.()
      void uploadLog(reportOf(error))
      return
    }
    if (!journey.isWanted()) return
    if (snapshot) {
      singleton(UserInfoService).groupTop = snapshot.groupTop
      setSessionValue('wb_fp', getUserField('fp'))
      UI.showPanel(new CityPanel(FightType.city, snapshot, cityDelegate, 'XiangyangMainSkin'))
    } else {
      jumpTo('none1')
      void uploadLog(`1enter_city_error${JSON.stringify(snapshot)}`)
    }
    callback?.()
  }

  constructor(type: FightType, data: FightSnapshot, delegate: FightDelegate, skin?: string) {
    super(type, data, delegate, skin)
    attachModule(this, 'city')
    // The menu and the player's own bars stay on the screen here.
    for (const bar of [this.cop_top, this.cop_bottom]) bar?.parent?.removeChild(bar)
    this.cop_top = this.cop_bottom = undefined
  }

  override onReady(): void {
    super.onReady()
    // Else the second row of players would stand behind the own head and the tasks.
    this.placeLevels()
    if (this.g_name) this.g_name.visible = false
    if (this.grp_bottom) this.grp_bottom.bottom = aboveMenu
    this.tap(this.btn_lunjian, this.openLunJian, this)
    this.tap(this.btn_dayanta, this.openTower, this)
    this.tap(this.btn_dicedraw, this.openDice, this)
    // They light the city on the map, too.
    for (const button of [this.btn_lunjian, this.btn_dayanta, this.btn_dicedraw])
      button.red.funName = String(button.extra)
    const { disposeArr } = this
    on('guide_city_refresh', () => this.onTick(), this, disposeArr)
    on('in_city', () => true, this, disposeArr)
    if (getSessionValue('wait_enter_game_evt')) {
      setSessionValue('wait_enter_game_evt', 0)
      put('enter_game_evt')
    }
    for (const name of ['dice', 'dice1'] as const)
      disposeArr.push(funOpen.watch1(name, () => this.diceVisible()))
    on('module_unlock', this.diceVisible, this, disposeArr)
    this.diceVisible()
  }

  override initView(first?: boolean): void {
    super.initView(first)
    if (this.tips) return
    const tips = new RankTipHelper()
    this.tips = tips
    this.disposeArr.push(callLaterTwice(() => tips.enter(this)))
  }

  override dbVisible(): void {
    super.dbVisible()
    if (isVisibleOnStage(this)) this.sceneMv?.resume()
    else this.sceneMv?.pause()
  }

  override onExit(): void {
    releaseFeatureRes('city', [], ['city_1', 'city_2', 'city_3', 'city_4'])
    this.tips?.exit()
    this.tips = null
    this.grp_enemy?.removeChildren()
    super.onExit()
  }

  override refreshFightInfo(): void {}
  override statusChange(): void {}

  // Its buttons

  diceVisible(): void {
    const isOpen = funOpen.isOpen('dice') && funOpen.isOpen('dice1')
    setShownInLayout(this.btn_dicedraw, isOpen && FunUnlockManager.i.isOpen(FunKey.diceDraw))
  }

  openDice(): void {
    void OpenModule.openDiceDraw()
  }

  openTower(): void {
    if (FunUnlockManager.i.isOpen(FunKey.dayanta, true) && !isThrottled(1000, 'tower'))
      void OpenModule.openNewTower()
  }

  openLunJian(): void {
    if (FunUnlockManager.i.isOpen(FunKey.arena, true) && !isThrottled(1000, 'arena'))
      void OpenModule.openArena()
  }

  // Taps

  override async selectTarget(...tap: Tap): Promise<void> {
    const [id = 0, sceneId, role, head] = tap
    if (sceneId !== this._delegate.sceneId()) return
    if (head && role?.cId === guideMonster) {
      void cityDelegate.selectTarget(id as number, false)
      put('btn_click', { name: 'guide_select_fighter' })
    } else if ((role?.belongId ?? 0) > 0) await super.selectTarget(...tap)
    else if (this.serve(id)) return
    else if (id === 'guide_pick') this.pickForGuide(head)
    else if (id === this._myId) this.onClickMyHead()
    else if (role?.type === FightHeadType.Player) {
      const { uId, name, sId } = this.getPlayer(id) ?? {}
      if (head && uId) void CommonLookBox.show({ uId, name, sId }, 'look', head)
    } else await super.selectTarget(...tap)
  }

  /** True when it was somebody who serves players. */
  private serve(id: FighterId): boolean {
    const npc = [chiefEscort, rankTeller, constable].find((cId) => this.npcDatas[cId]?.id === id)
    if (npc === undefined) return false
    if (!npcTapCheck(npc)) return true
    if (npc === constable) void OpenModule.openPolice(false)
    else talkToInhabitant(npc)
    return true
  }

  private pickForGuide(head?: FightHeadBase | null): void {
    const bar = head?.progress_1
    const usual = bar?.slideDuration ?? 0
    if (bar) {
      bar.lbl_info.visible = bar.labelDisplay.visible = true
      bar.slideDuration = pickMs
      bar.value = 100
    }
    const end = () => {
      if (bar) bar.slideDuration = usual
      put('guide_collect_done')
    }
    this.disposeArr.push(setTimeout(end, null, pickMs))
    put('btn_click', { name: 'guide_btn_collect' })
  }

  override getComp(name: string | DisplayObject): string | DisplayObject {
    const wanted = { guide_select_fighter: guideMonster, guide_btn_collect: guideThing }[name as string]
    const isRuffian = wanted === guideMonster
    const found = wanted && this.monsterList.find(({ cId }) => cId === wanted)
    // Whoever stands there is as good to begin with.
    const head = found || (isRuffian && this.monsterList[0])
    if (!head) return super.getComp(name)
    if (isRuffian) this._isGuide = true
    return head.clickComp
  }

  // Who stands where

  override get maxCount(): number {
    return 2 * inRow
  }

  override playerShowList(): Fighter[] {
    if (!this._data) return []
    const people = this._data.ms.filter(({ type }) => type === FightHeadType.CommonNpc)
    this.npcDatas = Object.fromEntries(people.map((role) => [role.cId, role]))
    return super.playerShowList()
  }

  override createFightHead(role: Fighter): FightHeadBase {
    if (role.type !== FightHeadType.CommonNpc) return super.createFightHead(role)
    const head = FightHeadBase.create(FightHeadFull)
    // He stands at the right and looks at the crowd.
    if (role.cId === rankTeller)
      head.runOnSkinLoad(() => {
        head.grp_head.scaleX = -1
      })
    return head
  }

  override getPos(slot: number): HeadPlace {
    return roomyPlace(slot, 770)
  }

  override getNPCPos(slot: number, role?: Fighter): HeadPlace {
    const places = (this._delegate as typeof cityDelegate).mission?.bossPosition as MissionRow['bossPosition']
    const place = places?.[role?.cId ?? 0]
    if (place) return { x: place[0], y: place[1], scale: place[2], normal: false }
    return roomyPeoplePlace(slot, 700)
  }

  /** Whoever fell here does not lie about until he is back. */
  override waitRecover(id: FighterId): void {
    if (!this._data.ms.some((role) => role.id === id)) return
    const heads = this.playerList.filter((head) => head.id === id)
    if (!heads.length) this.delayRemove(id, null)
    for (const head of heads) {
      const remove = () => {
        FightHeadBase.recycle(head)
        head.parent?.removeChild(head)
        this.delayRemove(id, head, false)
      }
      if (this.visible) head.dieEffect(remove, this.getDieEffectDelay(0))
      else remove()
    }
  }

  // Out

  override onBack(clicked = false, _keepResult = false, jump = true): boolean {
    const go = () => this.leaveBattle(jump)
    if (clicked || this.needLeave()) this._delegate.leave().then(go, go)
    else go()
    return true
  }

  override reconnectError(): void {
    this.leaveBattle()
    jumpTo('none')
    put('goto_module', 'world', true)
  }
}

function reportOf(error: unknown): string {
  if (!error) return '5enter_city_error'
  const { status, message, msg = message } = error as { status?: number; message?: string; msg?: string }
  if (status || msg) return `2enter_city_errorstatus${status}msg${msg}`
  try {
    return `3enter_city_error${JSON.stringify(error)}`
  } catch {
    return '4enter_city_error'
  }
}

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    guide_city_refresh: true
    guide_collect_done: true
  }
}

/*
 * Keeps the key of the module that the player is at or on the way to, and moves him between
 * modules. Taps and bus events end in route, which sets the key, starts the opener, and returns to
 * the former key when that fails. The selected button follows the key through resetSelect, never
 * the other way round until a tap has passed its questions and locks. Visibility is worked out
 * apart from this, from the module that the views report and the count of full boxes, and the war
 * notice is checked after it.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import { Event } from '../../../engine/events/event'
import { errorHandler } from '../../../framework/net/errorHandler'
import { put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { UI } from '../../../framework/ui/ui'
import type { UIComponent } from '../../../framework/ui/uiComponent'
import { tryOpenFundTip } from '../../core/activity/recharge'
import { syncFightPower } from '../../core/fight/fightPower'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { getUserField } from '../../core/player/userField'
import { SpotStatEvent } from '../../core/report/statEvents'
import { spotStat } from '../../core/report/statReport'
import { getSessionValue, setSessionValue } from '../../core/session/sessionValues'
import { addDisposableListener } from '../../core/util/disposables'
import { callLaterTwice } from '../../core/view/delays'
import { confirmLeaveRoom, JinLanRoom } from '../../models/guild/guildRoom'
import { FunKey } from '../../shared/funKey'
import { stepOnce } from '../../ui/gotoPointer/gotoPointer'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { ModuleBehavior } from '../../ui/views/moduleBehavior'
import { closeAllPanels } from '../../ui/views/topView'
import { talkToZhangMen } from '../../world/talk/sectMenus'
import { isBarShown } from './barRule'
import { FightExit } from './fightExit'
import { enterFirstPlace } from './firstPlace'
import { showGameNotice } from './gameNotice'
import { GroupWarNotice } from './groupWarNotice'
import { MapScenes } from './mapScenes'
import { MenuButtons } from './menuButtons'
import { followFight, followReturn } from './runningFight'
import { wantsToLeaveFight } from './sectQuestion'
import { openModule } from './ways'

/**
 * Adds these names to the types of the event bus. Nothing here exists at run time.
 */
declare module '../../../framework/runtime/events' {
  interface BusEvents {
    cur_module_select: true
    enter_groupWar: true
    enter_practice: true
    enter_scene: true
    game_menu_enter: true
    menu_reset_select: true
    scene_killed: true
    world_enter: true
  }
}

/**
 * The bar at the foot of the screen, and the one door to all that it leads to: whoever wants the player somewhere else
 * puts "goto_module" with the module's key.
 */
export class MenuView extends MenuButtons {
  /** Where the player is or is on the way to; nothing between two modules. */
  private module: string | null = null
  /**
   * The last answer of isBarShown, kept so that onVisible can be asked again when merely the boxes
   * have changed.
   */
  private isWanted = true
  private readonly maps = new MapScenes(this)
  private readonly fightExit = new FightExit(this)
  /**
   * Set in onReady, because it needs parts of the skin. Nothing may call checkGroupWar before
   * that.
   */
  private notice!: GroupWarNotice

  override onReady(): void {
    const { group } = this.btn_role
    this.notice = new GroupWarNotice(this.comp_bigbrother, this.lbl_des)
    this.disposeArr.push(
      addDisposableListener(group!, Event.CHANGE, this.onMenuSelectChange, this),
      this.notice,
      this.fightExit,
    )
    // Follows the making of the notice, since several of these listeners end in checkGroupWar.
    this.hear()
    this.refreshMyVisible()
    this.showBadges()
    this.funOpen()
    enterFirstPlace(this)
    setSessionValue('menu_added', 1)
    put('game_menu_enter')
    void showGameNotice()
    tryOpenFundTip()
  }

  private hear(): void {
    this.on('goto_module', this.goto, this)
    // This listener's return value answers whoever pulls the event.
    this.on('cur_module_select', this.getCurModule, this)
    this.on('exit_wb_fight', (back?: boolean) => this.fightExit.leave(back))
    this.on('enter_scene', this.enterScene, this)
    this.on('show_group', this.selectGroup, this)
    this.on('enter_groupMap', this.selectGroupMap, this)
    followReturn(this)

    this.on('menu_reset_select', this.resetSelect, this)
    this.on('unselect_menu_enter_fight', this.selectFight, this)
    this.on('select_bottom_menu', (key: string) => key === 'group' && this.choose('btn_group'))
    this.on('enter_groupWar', () => this.choose('btn_groupWar'))
    this.on('enter_practice', () => this.choose('btn_practice'))
    this.on('get_comp_by_name', this.getComp, this)

    this.on('show_hide_top_bottom', this.refreshMyVisible, this)
    this.on('cur_module_change', this.refreshMyVisible, this)
    this.on('event_info_change', this.checkGroupWar, this)
    const progress = [
      'user_lv_change',
      'main_task_progress',
      'user_guild_change',
      'user_group_change',
    ] as const
    for (const event of progress) this.on(event, this.funOpen, this)
  }

  // The router

  goto(key: string, doIt = false, ...args: unknown[]): void {
    void this.route(key, doIt, args)
  }

  /** False when the module cannot be had: the menu is back at the former one then. */
  async route(key: string, doIt = true, args: unknown[] = [], former = this.module): Promise<boolean> {
    console.log(`gotoModule:${key}`)
    // Already there, or still on the way: nothing is opened twice. With doIt the module hears the
    // arguments as one list, so a single 5 arrives as [5].
    if (key === this.module) {
      if (doIt) put(`selectMenu${key}` as string, args)
      return true
    }
    this.showTween()
    // The key is set before the opener starts, so that whatever asks during the loading gets the
    // new module.
    this.stand(key)
    if (!doIt) closeAllPanels()
    const opening = doIt && openModule(this, key, args)
    // Runs before the opener is awaited, so the button is marked while the module is still
    // loading.
    this.resetSelect()
    try {
      if ((await opening) || !doIt) return true
    } catch (error) {
      // A thrown error is reported and then treated like an opener that answers false.
      errorHandler(error)
    }
    // Somebody may have moved on during the wait. If equip fails after the player has gone to wb,
    // the key is wb by now and must not be set back.
    if (this.module === key) {
      this.stand(former)
      this.resetSelect()
    }
    return false
  }

  private stand(module: string | null): void {
    this.module = module
    setSessionValue('now_module', module)
  }

  getCurModule(): string | null {
    return this.module
  }

  /** The next key opens its module, also when that is the one that was there last. */
  forgetModule(): void {
    // now_module in the session keeps its value until the next stand.
    this.module = null
  }

  enterScene(): Promise<void> {
    return this.maps.enterWorld()
  }

  enterGroupMapScene(): Promise<void> {
    return this.maps.enterSects()
  }

  isWorldLoaded(): boolean {
    return this.maps.shown === 'world'
  }

  /** Brings the fight that goes on behind other views to the front again. */
  showWb(key: string): void {
    closeAllPanels(null, key)
    type Fight = UIComponent & { onVisible?(shown: boolean): void }
    // More than one panel can bear this name, and all of them are shown and told so.
    for (const panel of UI.getUIComponentAll<Fight>('FightPanel')) {
      panel.visible = true
      panel.onVisible?.(true)
    }
    FullViewBehavior.sceneVisible()
    ModuleBehavior.getCurModule(true)
    syncFightPower()
  }

  // What is selected

  resetSelect(): void {
    // Between two modules the key is null and finds no button, so nothing stays selected. The same
    // holds for keys without a button, such as groupMap.
    const button = this.getRadioMap()[this.module ?? '']
    if (button) button.selected = true
    else this.unSelectAll()
  }

  /** As if the player had tapped it. */
  private choose(name: 'btn_group' | 'btn_groupWar' | 'btn_practice'): void {
    this[name].selected = true
    // The handler is called by hand, so the questions and locks of a tap apply here too.
    void this.onMenuSelectChange()
  }

  /**
   * Asks before a tap takes effect. By now the button is selected but the module is still the old
   * one, so a refusal needs no more than putting the selection back.
   */
  async onMenuSelectChange(): Promise<void> {
    const room = singleton(JinLanRoom)
    const leavesGuild = this.module === 'guild' && this.getSelectKey() !== 'guild'
    if (leavesGuild && room.roomId && getSessionValue('in_taoyuan')) {
      const stay = () => {
        this.btn_guild.selected = true
      }
      // A yes runs this handler again with the room given up, so the condition above fails and the
      // tap goes through.
      void confirmLeaveRoom(room, () => this.onMenuSelectChange(), stay)
      return
    }
    if (this.btn_group.selected) {
      if (!(await wantsToLeaveFight())) {
        setSessionValue('open_zhangmen', 0)
        this.resetSelect()
        return
      }
      setSessionValue('guide_click_group', 0)
    }
    this.selectChange()
  }

  selectChange(): void {
    this.playMenuSound()
    if (this.btn_world.selected) spotStat({ type: SpotStatEvent.worldMenu })
    const key = this.getSelectKey()
    // Comes before the module is forgotten: a locked button shows its tip, and the player stays
    // where he was.
    if (this.isLocked(key, true)) {
      this.resetSelect()
      return
    }
    // Kept before the key is cleared, since route would otherwise take null as the place to return
    // to. Clearing it lets the button of the current module open that module again instead of just
    // sending selectMenu.
    const former = this.module
    this.forgetModule()
    const target = key === 'group' && !getUserField('group') ? 'groupMap' : key
    // An empty key, as from btn_practice, opens nothing and leaves the menu between two modules.
    if (target) void this.route(target, true, [], former)
  }

  /** A fight has been entered: the one that runs, or the one that the key names. */
  selectFight(isRunning?: boolean, key?: string): void {
    this.unSelectAll()
    if (isRunning) {
      // Open boxes would lie over the fight that is brought back.
      UI.clearBox()
      followFight(this)
    } else if (key) {
      const button = this.getRadioMap()[key]
      // A key without a button leaves nothing selected, and selectChange then finds the empty key.
      if (button) button.selected = true
      this.selectChange()
    }
  }

  selectGroup(sect: number): void {
    // For a member of sect 2, sect 2 becomes group and sect 3 becomes group_3, which has no button
    // in his table.
    this.stand(sect === getUserField('group') ? 'group' : `group_${sect}`)
    this.resetSelect()
    // Who has no sect yet is asked by its master whether he wants to stay.
    if (!getUserField('group') && FunUnlockManager.i.isOpen(FunKey.group))
      this.disposeArr.push(callLaterTwice(() => talkToZhangMen(sect)))
    this.showWb('group')
  }

  private selectGroupMap(): void {
    this.stand('groupMap')
    this.resetSelect()
  }

  // What shows

  refreshMyVisible(): void {
    this.isWanted = isBarShown(ModuleBehavior.getCurModule())
    this.onVisible()
    // Has to follow onVisible, because the notice reads the visibility set there.
    this.checkGroupWar()
  }

  onVisible(): void {
    // One full box is enough to hide the bar, even in a module that wants it.
    this.visible = this.isWanted && FullViewBehavior.boxViews === 0
  }

  private checkGroupWar(): void {
    this.notice.check(this.visible)
  }

  /** Guides lead to the world by its button, and on at once when the player is there. */
  private getComp(name: string | DisplayObject): string | DisplayObject {
    // Other names pass through unchanged, and so does this one while the bar is hidden and its
    // button cannot be pointed at.
    if (name !== 'guide_menu_world_c' || !this.visible) return name
    if (ModuleBehavior.getCurModule() !== 'world') return this.btn_world
    stepOnce()
    return name
  }
}

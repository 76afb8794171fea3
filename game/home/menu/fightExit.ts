import type { Disposable } from '../../../framework/runtime/disposable'
import { UI } from '../../../framework/ui/ui'
import { type EventMap, kindOfModule } from '../../core/fight/fightKinds'
import { funOpen } from '../../core/gates/funOpen'
import { OpenModule } from '../../core/openers/openModule'
import { getUserField } from '../../core/player/userField'
import { ModuleBehavior } from '../../ui/views/moduleBehavior'
import { lockTouch } from '../../ui/views/touchLock'
import type { MenuView } from './menuView'

/** The fight ends by several roads at once: result, server and player. */
const sameExitMs = 800

/** Leads the player out of a boss fight, to where its kind of fights begins. */
export class FightExit implements Disposable {
  private last = { exit: '', time: 0, fight: 0 }
  private unlock: (() => void) | null = null

  constructor(private readonly menu: MenuView) {}

  leave(back = true): void {
    const module = ModuleBehavior.getCurModule()
    console.log(`curModule:${module}`)
    if (this.isRepeated(`${module}${back}`)) {
      console.log('短时间两次')
      return
    }
    this.dispose()
    if (back) this.leadBack(module)
    else {
      this.close()
      this.loadWorldAhead()
    }
  }

  dispose(): void {
    this.unlock?.()
    this.unlock = null
  }

  private isRepeated(exit: string): boolean {
    const time = performance.now()
    const { last } = this
    // Somebody in a hurry may be in the next fight already: that one has to be left as well.
    const fight = UI.getUIComponent('FightPanel')?.hashCode ?? last.fight
    if (exit === last.exit && fight === last.fight && time - last.time < sameExitMs) return true
    this.last = { exit, time, fight }
    return false
  }

  private readonly close = (): void => {
    console.log('关闭上一个战斗界面')
    UI.remove('FightPanel')
    this.dispose()
  }

  private readonly toWorld = (): void => {
    this.close()
    this.menu.goto('world', true)
  }

  /** Whoever goes from fight to fight since the login has not seen the map yet. */
  private loadWorldAhead(): void {
    if (this.menu.isWorldLoaded()) return
    console.log('未进入地图，但提前加载')
    this.menu.forgetModule()
    void this.menu.enterScene()
  }

  private leadBack(module: string): void {
    const { exit } = kindOfModule(module.startsWith('group_') ? 'group' : module) ?? {}
    if (module === 'guildboss' && UI.hasUIComponent('JinlanPanel')) this.toGuild()
    else if (!exit) this.toBehind(module)
    else if (exit === 'world') this.toWorld()
    else if ('list' in exit) void this.toList(exit.list)
    else if (exit.switches.some((name) => funOpen.isOpen(name))) void this.toEvent(exit)
    else this.toWorld()
  }

  /** Nothing else tells the menu that the player looks at what lay behind the fight. */
  private toBehind(module: string): void {
    this.close()
    const shown = ModuleBehavior.getCurModule()
    if (shown !== module && this.menu.getCurModule() === module) this.menu.goto(shown, true)
  }

  private async toList(list: string): Promise<void> {
    this.unlock = lockTouch()
    this.menu.forgetModule()
    if (!(await this.menu.route(list, true, [this.close]))) this.toWorld()
  }

  private async toEvent(map: EventMap): Promise<void> {
    this.unlock = lockTouch()
    await map.open(OpenModule, this.toWorld).catch(this.toWorld)
  }

  private toGuild(): void {
    this.close()
    if (getUserField('guildId') > 0) return
    UI.remove('JinlanPanel')
    this.menu.goto('world', true)
  }
}

import { PropertyEvent } from '../../../engine/events/event'
import { callLater } from '../../../engine/time/frame'
import type { Disposable } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { BaseBehavior } from '../../../framework/ui/behaviors/behavior'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../../framework/ui/uiComponent'
import { UIEvents } from '../../core/const/events'
import { kindOfModule } from '../../core/fight/fightKinds'
import { isInSession, onSessionEnd } from '../../core/session/onSessionEnd'
import { addDisposableListener } from '../../core/util/disposables'
import { disposeNull } from '../../core/view/delays'
import { isVisibleOnStage } from '../../core/view/layout'
import { forgetTopView, getTopView } from './topView'

const hidingTasks = new Set([
  'guildBossMain',
  'dailyBossMain',
  'dailyBossList',
  'dailyBossPanel',
  'cityWarMap',
  'equip',
  'skill',
  'arm',
  'guild',
  'fate',
  'treasure',
  'myHome',
])
/** Home stands among both: its own tasks take the place of the others. */
const showingTasks = new Set(['world', 'groupMap', 'myHome'])

const nowhere = 'world'

/** Empty until somebody asks. */
let current = ''
/** Where the player is about to arrive. */
let awaited = ''
let isPlanned = false

onSessionEnd(() => {
  current = awaited = ''
})

const moduleOf = (view: UIComponent): string | undefined => view.getBehavior(ModuleBehavior)?.module

/**
 * Says which part of the game a view shows. Bars and buttons around the views hear of every change and ask which part
 * the player looks at now; they ask without a refresh, which would tell them again for ever.
 */
export class ModuleBehavior extends BaseBehavior {
  private watch: Disposable | null = null

  constructor(readonly module: string) {
    super()
  }

  override get type(): string {
    return 'module'
  }

  override enter(view: UIComponent): void {
    if (awaited === this.module) awaited = ''
    this.watch?.dispose()
    this.watch = addDisposableListener(
      view,
      PropertyEvent.PROPERTY_CHANGE,
      ({ property }: PropertyEvent) => property === 'visible' && ModuleBehavior.refreshModule(),
    )
    ModuleBehavior.refreshModule()
  }

  override exit(_view: UIComponent): void {
    this.watch = disposeNull(this.watch)
    ModuleBehavior.refreshModule()
  }

  static refreshModule(): void {
    current = ''
    forgetTopView()
    put(UIEvents.show_hide_top_bottom)
    put(UIEvents.fight_btn_visible)
    put(UIEvents.event_reminder_visible)
    const module = ModuleBehavior.getCurModule()
    const tasks = kindOfModule(module)?.tasks
    if (tasks === 'hidden' || hidingTasks.has(module)) put(UIEvents.HIDE_TASK_COMP)
    if (tasks === 'shown' || showingTasks.has(module)) put(UIEvents.SHOW_TASK_COMP)
    put(UIEvents.cur_module_change)
  }

  /** With `refresh` everybody hears in the next frame, too. */
  static getCurModule(refresh = false): string {
    if (refresh) current = ''
    if (awaited) return awaited
    if (refresh) tellLater()
    if (!current) {
      current = findModule()
      ModuleBehavior.refreshLbl()
    }
    return current
  }

  /** Of the view on top, which need not have one. */
  static getTopUIModule(): string {
    const top = getTopView()
    return (top && moduleOf(top)) || ''
  }

  /** Counts as the current one from now on, until a view that shows it enters. */
  static preAttendModule(module: string): void {
    awaited = module
    tellLater()
  }

  static getBoxViews(): UIComponent[] {
    return UI.getUIComponentAll(ComponentType.Box)
  }

  static getPanelViews(): UIComponent[] {
    return UI.getUIComponentAll(ComponentType.Panel)
  }

  /** For tools that show the module on the screen. */
  static refreshLbl(): void {}
}

export function attachModule(view: UIComponent, module: string): void {
  if (!view.getBehavior(ModuleBehavior)) view.addBehavior(new ModuleBehavior(module))
}

/** The topmost one that the player sees; else the topmost that is only covered up. */
function findModule(): string {
  let covered = ''
  const scenes = UI.getUIComponentAll<UIComponent>(ComponentType.Scene)
  for (const views of [ModuleBehavior.getBoxViews(), ModuleBehavior.getPanelViews(), scenes])
    for (const view of views.reverse()) {
      const module = moduleOf(view)
      if (!module) continue
      if (isVisibleOnStage(view)) return module
      // A fight goes on behind other views, and is no place then.
      if (!covered && (view.visible || !('fighterDie' in view))) covered = module
    }
  return covered || nowhere
}

function tellLater(): void {
  if (isPlanned) return
  isPlanned = true
  callLater(() => {
    isPlanned = false
    if (isInSession()) ModuleBehavior.refreshModule()
  })
}

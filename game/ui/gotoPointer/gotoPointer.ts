import type { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { TouchEvent } from '../../../engine/display/touch'
import { Event } from '../../../engine/events/event'
import { callLater } from '../../../engine/time/frame'
import { tr } from '../../../framework/data/locale'
import { display } from '../../../framework/runtime/display'
import type { Disposable } from '../../../framework/runtime/disposable'
import { on, put } from '../../../framework/runtime/events'
import { setInterval } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import { ComponentType } from '../../../framework/ui/uiComponent'
import { openScene } from '../../core/fight/fightScene'
import { bagOpener } from '../../core/openers/bagOpener'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { screens } from '../../core/session/screens'
import { getSessionValue, isGuideActive, setSessionValue } from '../../core/session/sessionValues'
import { serverNow } from '../../core/time/serverClock'
import { designScale } from '../../core/util/design'
import { addDisposableListener } from '../../core/util/disposables'
import { callLaterTwice, disposeNull } from '../../core/view/delays'
import { FightType } from '../../shared/fight'
import { ManualLoadingView } from '../loading/manualLoadingView'
import { ModuleBehavior } from '../views/moduleBehavior'
import { GotoFingerView } from './gotoFingerView'
import { toKeys, toSteps } from './gotoSteps'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    gGotoStart: true
    gGotoEnd: true
    /** Asks whether a finger leads the player somewhere. */
    isGGoto: true
  }
}

const getWay = 'guide_getWay_c|'
const mission = 'guide_enter_mission_c|'
const tip = 'guide_tip_c'
const world = 'guide_menu_world_c'
/** The home's bars, which make way for fights and large panels: whoever stands there leaves for the world first. */
const ofHome = /^guide_(menu_(?!world)|bag_c|btn_shop_c)/
/** Held while the way is looked over: whoever is asked for a control may say that the player is there already. */
const standStill = 'forbid_stepOnce'

const pollMs = 300
/** Seconds in which a control has to show. */
const patience = 10

/** Touches here belong to the quest windows: they begin walks of their own. */
const tracker = 'TaskView'
const trackerSteps = ['guide_task_info_main', 'guide_task_info_group']

/** Where a walk is over when it wants to lead the player there. */
const placeModules: Partial<Record<FightType, (module: string) => boolean>> = {
  [FightType.group]: (module) => module === 'group' || module.startsWith('group_'),
  [FightType.worldboss]: (module) => module === 'wb',
  [FightType.city]: (module) => module === 'city',
}

/** A control that counts as one for touches, whatever lies on it. */
export class Target {
  private readonly touchChildren: boolean | undefined
  private readonly leaving: Disposable

  constructor(
    readonly control: DisplayObject,
    left: () => void,
  ) {
    const container = control as DisplayContainer
    this.touchChildren = container.touchChildren
    container.touchChildren = false
    this.leaving = addDisposableListener(control, Event.REMOVED_FROM_STAGE, left)
  }

  release(): void {
    Object.assign(this.control, { touchChildren: this.touchChildren })
    this.leaving.dispose()
  }
}

/**
 * Leads the player from control to control: waits for each to show, points a finger at it, and goes on when it was
 * touched. Whoever touches something else has other plans, and the walk ends.
 */
class GotoPointer {
  /** The controls still to come; each walk has a list of its own. */
  steps: string[] | null = null
  private isGGoto = false
  private isEnabled = true
  private stepKey: string | null = null
  private target: Target | null = null
  /** Since when the control of this step is looked for, in server seconds. */
  private since: number | null = null
  private poll: Disposable | null = null
  private touch: Disposable | null = null
  private finger: GotoFingerView | null = null
  /** What the finger points at; nothing while it stands at a place of its own. */
  private pointed: DisplayObject | null = null

  constructor() {
    on('ggoto_end', this.gGotoAllEnd, this)
    on('is_guiding', (isGuiding) => isGuiding && this.gGotoAllEnd())
    on('isGGoto', () => this.isGGoto)
    onSessionEnd(() => {
      this.isEnabled = true
      this.gGotoAllEnd()
    })
  }

  setEnabled(enabled: boolean): void {
    this.isEnabled = enabled
    if (!enabled) this.gGotoAllEnd()
  }

  startGGoto(goto?: string | null): void {
    if (goto) this.startGGotoByKey(toKeys(goto))
  }

  startGGotoByKey(keys: string): void {
    if (keys.startsWith(getWay)) {
      void bagOpener.openBag('getway', Number.parseInt(keys.slice(getWay.length), 10))
      return
    }
    const obstacle = isGuideActive() ? 'isG' : this.isEnabled ? '' : '__enableGGoto__'
    if (obstacle) {
      console.log('goto forbidden', obstacle)
      return
    }
    this.isGGoto = true
    put('gGotoStart')
    put('SceneTalkForbidden', true)
    console.log('startGGotoByKey:', keys)
    this.steps = toSteps(keys)
    if (ofHome.test(this.steps[0] ?? '')) this.steps.unshift(world)
    setSessionValue(standStill, true)
    const isThere = this.skipPassed(this.steps)
    setSessionValue(standStill, false)
    if (isThere) {
      this.gGotoAllEnd()
      console.log('已经在场景内')
    } else this.stepOnce()
  }

  /** Begins with the last control that shows already. True when the player is where the walk would lead. */
  private skipPassed(steps: string[]): boolean {
    const last = steps.findLastIndex((step) => isInScene(step) || findControl(step))
    if (last < 0) return false
    if (isInScene(steps[last]!)) return true
    steps.splice(0, last)
    return false
  }

  stepOnce(): void {
    const { steps } = this
    const step = steps?.shift()
    if (!step) {
      this.gGotoAllEnd()
      return
    }
    if (step === tip) {
      screens.tooltip(tr('main@juexueOnceTip'))
      callLater(() => steps === this.steps && this.stepOnce())
      return
    }
    this.aim(null)
    this.stepKey = step
    this.since = null
    console.log('ggoto step:', step)
    this.poll ??= setInterval(this.tick, this, pollMs)
    this.tick()
  }

  getBtnKey(): string | null {
    return this.stepKey
  }

  tick(): void {
    if (!this.target) this.search()
    const control = this.target?.control
    if (!control) return
    this.since = null
    if (isOnScreen(control)) this.gPointTo(control)
    else this.aim(null)
  }

  private search(): void {
    // Nobody could touch it yet, and what is loaded may bring it.
    if (UI.getUIComponent(ManualLoadingView)?.visible) {
      this.since = null
      return
    }
    const control = findControl(this.stepKey!)
    if (control) this.aim(control)
    else if (serverNow() - (this.since ??= serverNow()) > patience) this.gGotoAllEnd()
  }

  private aim(control: DisplayObject | null): void {
    this.target?.release()
    this.target = control && new Target(control, () => this.aim(null))
    const { target } = this
    if (!target) this.gPointTo(null)
    // What has just come may still find its place.
    else callLaterTwice(() => target === this.target && this.gPointTo(control))
  }

  /** With `listen` the next touch anywhere ends the step or the walk. */
  gPointTo(
    control: DisplayObject | null,
    position: { x: number; y: number } | null = null,
    listen = true,
  ): void {
    if (!control) {
      if (this.finger) this.finger.visible = false
      this.pointed = null
      return
    }
    if (!control.stage) return
    const finger = (this.finger ??= this.newFinger())
    if (finger.parent !== display.stage) display.stage.addChild(finger)
    finger.visible = true
    finger.scaleX = finger.scaleY = designScale()
    this.pointed = position ? null : control
    if (position) Object.assign(finger, { x: position.x, y: position.y })
    else this.follow()
    if (!listen) this.touch = disposeNull(this.touch)
    else this.touch ??= listenForTouch((target) => this.touched(target))
  }

  private newFinger(): GotoFingerView {
    const finger = new GotoFingerView()
    finger.addEventListener(Event.ENTER_FRAME, this.follow, this)
    return finger
  }

  /** Boxes grow while they open, and lists slide: the finger keeps to its control. */
  private follow(): void {
    const { finger, pointed } = this
    if (!finger?.visible || !pointed?.stage) return
    const { x, y } = pointed.toGlobal(pointed.width / 2, pointed.height / 2)
    finger.x = x
    finger.y = y
  }

  /** Counts once everybody else has heard of the touch, unless that began another walk. */
  private touched(touched: DisplayObject): void {
    this.touch = disposeNull(this.touch)
    const { steps, stepKey } = this
    const isHit = touched === this.target?.control
    const isTracker = isInside(touched, tracker) && !trackerSteps.includes(stepKey ?? '')
    callLater(() => {
      if (isTracker || steps !== this.steps || stepKey !== this.stepKey) return
      this.gPointTo(null)
      if (isHit) this.stepOnce()
      else this.gGotoAllEnd()
    })
  }

  gGotoAllEnd(): void {
    this.aim(null)
    this.touch = disposeNull(this.touch)
    this.poll = disposeNull(this.poll)
    this.stepKey = this.steps = this.since = null
    if (!this.isGGoto) return
    this.isGGoto = false
    put('gGotoEnd')
    put('SceneTalkForbidden', false)
  }
}

/** The player stands in the scene that the step enters, and sees it. */
function isInScene(step: string): boolean {
  const scene = step.startsWith(mission) ? openScene() : null
  if (!scene || step !== `${mission}${scene.cId}`) return false
  return !!placeModules[scene.fightType()]?.(ModuleBehavior.getCurModule())
}

function findControl(key: string): DisplayObject | null {
  const control = UI.getComponent<DisplayObject>(key)
  return control?.shown ? control : null
}

function isOnScreen(control: DisplayObject): boolean {
  const start = control.toGlobal(0, 0)
  const end = control.toGlobal(control.width, control.height)
  return end.x >= 0 && end.y >= 0 && start.x <= display.stageW && start.y <= display.stageH
}

function isInside(object: DisplayObject | null, name: string): boolean {
  for (let each = object; each; each = each.parent) if (each.name === name) return true
  return false
}

/** Before anybody else hears of it. */
function listenForTouch(heard: (target: DisplayObject) => void): Disposable {
  const { stage } = display
  const listener = ({ target }: Event) => heard(target as DisplayObject)
  stage.addEventListener(TouchEvent.END, listener, null, true, 10_000)
  return { dispose: () => stage.removeEventListener(TouchEvent.END, listener, null, true) }
}

const pointer = new GotoPointer()

/** Rows of the goto table, as the `goto` of quests and tasks names them. Boxes do not stand in the way. */
export function startGGoto(goto?: string | null): void {
  UI.remove(ComponentType.Box)
  pointer.startGGoto(goto)
}

/** The same for names of controls. */
export function startGGotoByKey(keys: string): void {
  UI.remove(ComponentType.Box)
  pointer.startGGotoByKey(keys)
}

/** The player has reached a step's end by another way. */
export function stepOnce(nextFrame = false): void {
  if (getSessionValue(standStill)) return
  const { steps } = pointer
  if (nextFrame) callLater(() => steps === pointer.steps && pointer.stepOnce())
  else pointer.stepOnce()
}

/** Whom or what a way leads to, once it shows. */
export const endOfWay = (goto: string): DisplayObject | null => findControl(toKeys(goto).split(',').at(-1)!)

export const gGotoAllEnd = (): void => pointer.gGotoAllEnd()

/** Scenes that must not be left in the middle switch the pointer off while they are open. */
export const setGGotoEnabled = (enabled: boolean): void => pointer.setEnabled(enabled)

/*
 * Carries a fight panel through its life: shown, built from a snapshot and a delegate, made ready,
 * ticked while it stands, and taken apart again. The state lives on the panel that is passed in,
 * so the functions themselves remember nothing between calls. build stores the type, delegate and
 * data that onReady needs, and onReady then makes the bars, companions, tap handlers and session
 * entries. onExit ends ticks and timers, releases companions and heads, and gives back the session
 * slot.
 */
import { now } from '../../../engine/time/clock'
import { addTick, removeTick } from '../../../engine/time/frame'
import { removeTweens } from '../../../engine/time/tween'
import { tr } from '../../../framework/data/locale'
import { dispose } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { bindHandler } from '../../../framework/ui/bindings'
import { UI } from '../../../framework/ui/ui'
import { ComponentType } from '../../../framework/ui/uiComponent'
import { playBgm, popBgm } from '../../core/audio/music'
import { UIEvents } from '../../core/const/events'
import { kindOf } from '../../core/fight/fightKinds'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { getEnemyIds } from '../../core/player/relations'
import { screens } from '../../core/session/screens'
import { getSessionValue, setSessionValue } from '../../core/session/sessionValues'
import { disposeNull } from '../../core/view/delays'
import { isVisibleOnStage } from '../../core/view/layout'
import { percentText } from '../../core/view/wording'
import { FightHeadType, type FightSnapshot, FightType } from '../../shared/fight'
import { FunKey } from '../../shared/funKey'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { attachModule } from '../../ui/views/moduleBehavior'
import type { FightDelegate } from '../../world/delegates/fightDelegate'
import { MissionEntranceView } from '../../world/entrance/missionEntranceView'
import { isLeaveLocked, showLeaveLockTip } from '../../world/router/leaveLocks'
import { GuideDelegate } from '../companions/guideDelegate'
import { PlotDelegate } from '../companions/plotDelegate'
import { TaskDelegate } from '../companions/taskDelegate'
import { SecretSkillDirector } from '../effects/manuals/secretSkillDirector'
import { FightHeadBase } from '../heads/fightHeadBase'
// The skin makes the player's own one by its name.
import '../heads/fightHead'
import '../heads/splitForMe'
import { WearQuickShowComponent } from '../../ui/widgets/wearQuickShow'
import { hangAtEdge, hangClear, setUpBottomBar, setUpPlaceBar, watchStamina } from './bars'
import { BuffPropertyItem } from './buffPropertyItem'
import { releaseEffects } from './effectHold'
import type { FightPanel } from './fightPanel'
import { hearFight, hearFromStart, hearMap, hearSocket } from './hearing'
import { clearHits } from './landing'

// In

export function show(panel: FightPanel): FightPanel {
  // The choice rests on _fightType, which build stores. A world boss fight becomes a panel after
  // the menu has been told to drop its selection; other types open as a box, and onVisible1 treats
  // the two differently later on.
  if (panel._fightType !== FightType.worldboss) return UI.openBox(panel)
  put(UIEvents.unselect_menu_enter_fight, false)
  return UI.showPanel(panel)
}

/** It hears pushes from now on, though nothing shows before it is ready. */
export function build(
  panel: FightPanel,
  type: FightType,
  data: FightSnapshot | { fightResult: FightSnapshot },
  delegate: FightDelegate,
): void {
  // Type, delegate and data are stored before hearFromStart, so that a handler it registers finds
  // them in place.
  panel._fightType = type
  panel._delegate = delegate
  // The snapshot may come bare or wrapped in fightResult. Testing for the key unwraps it, so the
  // rest of the code reads ps and ms from _data either way.
  panel._data = 'fightResult' in data ? data.fightResult : data
  panel._level = delegate.cId
  const { module, isMarked } = kindOf(type)
  if (module && isMarked) attachModule(panel, module)
  hearFromStart(panel)
}

/** The order counts: kinds of scenes and companions build on what stands by then. */
export function onReady(panel: FightPanel): void {
  const { _delegate: delegate, _fightType: type, cop_top: top } = panel
  // A replay goes without socket pushes, session entry and entrance effect, and it chooses its
  // music in another way. The flag is read once and steers the branches below.
  const isReplay = delegate.isReplay()
  if (top?.g_double) top.g_double.visible = false
  hangClear(panel)
  // Where a place is shown, a guild boss fight whose delegate has a name returns right after the
  // place bar. The bottom bar, companions, taps and tick are not made then, and _isReady is not
  // set, so onExit has to cope with missing companions.
  if (delegate.showPlace()) {
    setUpPlaceBar(panel)
    // The guild's home goes on by itself.
    if (type === FightType.guildBoss && delegate.name()) return
  }
  setUpBottomBar(panel)
  if (type === FightType.worldboss) setUpMap(panel)
  panel._plotDelegate = new PlotDelegate(panel, delegate)
  // statusChange returns early while this is false, so it has to be set before setUpTaps hands
  // statusChange to the unlock manager.
  panel._isReady = true
  panel._taskDelegate = new TaskDelegate(panel, delegate)
  panel._taskDelegate.enter()
  panel._mijiDelegate = new SecretSkillDirector(panel)
  panel.wornThings = panel.addChild(new WearQuickShowComponent())
  hangAtEdge(panel, panel.wornThings)
  if (panel.pro_hp?.list_buffProperty) panel.pro_hp.list_buffProperty.itemRenderer = BuffPropertyItem
  for (const bar of [panel.pro_hp, panel.pro_hp_boss]) if (bar) bar.labelFunction = percentText
  hearFight(panel)
  if (!isReplay) hearSocket(panel)
  panel.initView(true)
  setUpTaps(panel)
  if (!isReplay) register(panel)
  else if (!delegate.isGuide()) panel.addBehavior(new FullViewBehavior('box'))
  setSessionValue('goingtoTomb', 0)
  // A replay keeps what playBgm returns, and onExit pops the music if that value is truthy. The
  // live branch goes through showBGM, which drops the result.
  if (isReplay) panel._changeBgm = playBgm(delegate.bgm())
  else panel.showBGM()
  // onExit takes this off again with the same function and the same panel; the two calls have to
  // name the same pair.
  addTick(panel.bulletTick, panel)
  // Nobody awaits the delay: the lines below run at once, and the enter effect follows after 300
  // ms.
  if (!isReplay) void panel.delayFun(() => panel.mapEnterEffect(), 300)
  panel._plotDelegate.onReady()
  tellArrival(type)
  panel.meLockInfo()
  getEnemyIds()
  panel.createInspireView()
  showThroneHint(panel)
  void panel.delayFun(() => panel.onUpDateWearHandler(), 500)
  // An existing watch is kept if this runs again, so the handler is not bound twice.
  panel._visibleWatch ??= bindHandler(panel, ['visible'], () => panel.dbVisible(), null, panel.disposeArr)
}

/**
 * Called for world boss fights, before onReady sets _isReady and before it makes the plot and task
 * delegates. The guide is created here, which is why other code reaches _guideDelegate with a null
 * check.
 */
function setUpMap(panel: FightPanel): void {
  const doors = new MissionEntranceView()
  panel._btnView = doors
  doors.init(panel._delegate, panel)
  panel.storyNode?.addChild(doors)
  watchStamina(panel)
  panel.placeLevels()
  hearMap(panel)
  panel._guideDelegate = new GuideDelegate(panel, panel._delegate)
  panel._guideDelegate.init()
  panel.onMissionCrossChange()
}

function setUpTaps(panel: FightPanel): void {
  const { btn_ownerAtk: ownerButton, btn_invite, btn_patternSet, btn_back } = panel
  if (ownerButton) {
    // The button starts hidden, and statusChange decides when it shows. The binding goes into
    // disposeArr so that it ends with the panel.
    ownerButton.visible = false
    panel.disposeArr.push(FunUnlockManager.i.bindVisibleFun(FunKey.ownerAtk, () => panel.statusChange()))
    panel.tap(ownerButton, panel.ownerClick, panel)
  }
  if (btn_invite) panel.tap(btn_invite, panel.onInvite, panel)
  if (btn_patternSet) panel.tap(btn_patternSet, panel.onPatternSet, panel)
  if (btn_back) panel.tap(btn_back, () => goBack(panel))
  // Either background may be missing. The scene id is read when the tap comes, not now, so a tap
  // after a change of level names the new scene.
  for (const ground of [panel.bg_fight, panel.bg_fight1])
    if (ground) panel.tap(ground, () => panel.selectTarget(0, panel._delegate.sceneId()))
}

/**
 * _isClickBack keeps what onBack returned. A truthy value makes further taps do nothing; a falsy
 * one, or a locked exit, leaves the button working. reborn clears the flag, so a player who stands
 * up again can leave later.
 */
function goBack(panel: FightPanel): void {
  if (panel._isClickBack) return
  if (isLeaveLocked()) showLeaveLockTip()
  else panel._isClickBack = panel.onBack(true)
}

/** Everybody who asks where the player is finds this scene now. */
function register(panel: FightPanel): void {
  const { _fightType: type, _delegate: delegate, grp_bottom } = panel
  const { above, module, movesMenu } = kindOf(type)
  // A kind with an `above` entry takes the second slot, so the delegate of the fight beneath it
  // stays in in_fight. The same entry supplies the name and the layer below, with FightPanel and
  // panel as the defaults.
  setSessionValue(above ? 'in_fight1' : 'in_fight', delegate)
  panel.setName(above?.name ?? 'FightPanel')
  panel.addBehavior(new FullViewBehavior(above?.layer ?? 'panel'))
  if (grp_bottom) grp_bottom.bottom = type === FightType.selectGroup ? 250 : 150
  if (module && movesMenu) put('goto_module', module, true)
}

/** The login stays on the screen until the first place shows. */
function tellArrival(type: FightType): void {
  // The flag is cleared before the event goes out, so the arrival is told once even if a listener
  // leads back here.
  if (!kindOf(type).endsLogin || !getSessionValue('wait_enter_game_evt')) return
  setSessionValue('wait_enter_game_evt', 0)
  put('enter_game_evt')
}

function showThroneHint({ _delegate, _data, grp_seattip }: FightPanel): void {
  // This looks at the records in the snapshot and not at heads, so no head needs to be drawn yet.
  // The hint group is set in both cases and disappears where no such record stands.
  const hasThrone = _delegate.isCross() && _data.ms.some(({ type }) => type === FightHeadType.PickCrossThread)
  if (hasThrone) screens.tooltip(tr('main@crossThreadAdd'))
  if (grp_seattip) grp_seattip.visible = hasThrone
}

// While it stands

export function bulletTick(panel: FightPanel): boolean {
  // The plot and the bullets share one reading of the clock, so they agree on the moment of this
  // tick.
  const time = now()
  panel.plotTick(time)
  // Read after plotTick, so that whatever it changes on the panel counts in this same tick.
  const { _bullets: bullets, visible } = panel
  // From the end: one that lands takes itself out.
  for (let i = bullets.length - 1; i >= 0; i--) bullets[i]?.tick(time, visible)
  return false
}

export function showBGM(panel: FightPanel): void {
  playBgm(panel._delegate.bgm())
}

/**
 * If sceneId names another scene, the caller gets his own `otherwise` back. Without a sceneId the
 * question is about this scene: it must be visible on stage and must not be a replay.
 */
export function onGetVisible(panel: FightPanel, otherwise: boolean, sceneId?: string): boolean {
  const { _delegate: delegate } = panel
  if (sceneId && sceneId !== delegate.sceneId()) return otherwise
  return !!isVisibleOnStage(panel) && !delegate.isReplay()
}

/** Covered up. The menu hides the scene by `visible`, so this goes by the whole layer, unless another panel shows there. */
export function onVisible1(panel: FightPanel, shown: boolean): void {
  if (panel.componentType === ComponentType.Box) panel.visible = shown
  else UI.instance._panelLayer.visible = shown || !FullViewBehavior.isCoveredByBox()
  // Hiding the layer leaves panel.visible as it was, and the watch from onReady follows that
  // property alone, so dbVisible is called by hand.
  panel.dbVisible()
}

export function onVisible(panel: FightPanel): void {
  panel.userInfoChange()
  panel.showBGM()
  panel.onTick(true)
  panel._guideDelegate?.onVisible()
}

// Out

export function onExit(panel: FightPanel): void {
  const { _delegate: delegate } = panel
  delegate.setMijiChangeEnable(true)
  // Slots may hold null, which is filtered out first. What dispose returns replaces the old list,
  // here and for the other lists below.
  panel._bullets = dispose(panel._bullets.filter((bullet) => bullet !== null))
  clearHits(panel)
  panel._mapDisposeArr = dispose(panel._mapDisposeArr)
  panel.juexueEnd('atk&def')
  panel._mijiDelegate?.miJiEnd()
  panel._mijiDelegate = null
  panel.removeLock()
  releaseEffects(panel)
  dismissCompanions(panel)
  removeTick(panel.bulletTick, panel)
  panel.setHurtContainer(false)
  // A replay was not registered. Without this check its exit could empty the slot of a live fight
  // of the same type.
  if (!delegate.isReplay()) unregister(panel._fightType)
  if (panel._changeBgm) popBgm()
  panel.removeShake()
  dismissHeads(panel)
  panel.removeTick()
  panel._enterTipTime.clear()
  // The last to be released: whoever waits for the way to be free must find nothing of this scene.
  panel.disposeArr.push({ dispose: () => put('leave_fight_scene') })
  console.log('这是真的onExit了')
}

/**
 * Companions may be missing, for instance after the early return in onReady, hence the null
 * checks. The fields are emptied as well, so that a late callback finds nothing to call.
 */
function dismissCompanions(panel: FightPanel): void {
  panel._guideDelegate?.dispose()
  panel._plotDelegate?.dispose()
  panel._taskDelegate?.exit()
  panel._guideDelegate = panel._plotDelegate = panel._taskDelegate = null
  panel._fixScene = disposeNull(panel._fixScene)
  panel._lockTick = disposeNull(panel._lockTick)
  panel._lock = disposeNull(panel._lock)
  panel._levelMove = disposeNull(panel._levelMove)
  if (panel._fighterSelect) panel.removeChild(panel._fighterSelect)
  panel._fighterSelect = null
  if (panel.moveContainer) removeTweens(panel.moveContainer)
  panel._escapeTickList = dispose(panel._escapeTickList)
  panel._violentMv?.dispose()
  panel._violentMv = null
  panel.disposeHandlePickCrossThread()
}

/** Another scene may have taken the place by now. */
function unregister(type: FightType): void {
  // A slot is emptied only if the delegate in it has the type that is leaving: a worldboss
  // delegate in in_fight stays there when a guildBoss scene closes.
  for (const place of ['in_fight1', 'in_fight'])
    if (getSessionValue<FightDelegate | null | undefined>(place)?.fightType() === type)
      setSessionValue(place, null)
}

function dismissHeads(panel: FightPanel): void {
  // Whoever is still falling is gone with this, and nobody takes his place.
  panel._isReady = false
  // The loop runs over a copy, so a head that leaves its list meanwhile cannot make it skip the
  // next. Tweens are removed before recycling, so that none goes on moving the head afterwards.
  for (const head of [...panel.playerList, ...panel.monsterList]) {
    removeTweens(head)
    FightHeadBase.recycle(head)
  }
  panel.playerList = []
  panel.monsterList = []
  // These are the timers that fightOver started. Once they are disposed of, delayOver does not run
  // for a scene that is gone.
  panel.gameOver = dispose(panel.gameOver)
  panel.grp_1?.removeChildren()
  panel.my?.parent?.removeChild(panel.my)
  panel.my = null
}

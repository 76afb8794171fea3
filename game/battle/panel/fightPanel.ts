/*
 * Keeps the state of a running fight in one object and passes most calls on to functions in
 * neighbouring modules, usually with itself as the first argument. Those functions share what they
 * know through its fields, so a field changed for one of them is changed for the others too. A
 * scene is constructed with type, snapshot and delegate, fills its view, then takes pushes and
 * lost connections until it is left and `onExit` runs. Short methods that stand here in full are
 * mostly defaults, guards or cache resets, and scenes may override them.
 */
import type { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { Point } from '../../../engine/display/geometry'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import type { Disposable } from '../../../framework/runtime/disposable'
import { setSkin } from '../../../framework/ui/setSkin'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { ToggleButton } from '../../../framework/ui/widgets/toggles'
import type {
  FightAngerPush,
  FightAppearPush,
  FighterId,
  FightHeadType,
  FightLogPush,
  FightOverPush,
  FightRolePush,
  FightSeveralPush,
  FightSnapshot,
  FightTimerPush,
  FightType,
  SkillKind,
  SkillState,
} from '../../shared/fight'
import type { WearQuickShowComponent } from '../../ui/widgets/wearQuickShow'
import type { FightDelegate } from '../../world/delegates/fightDelegate'
import type { MissionEntranceView } from '../../world/entrance/missionEntranceView'
import type { GuideDelegate } from '../companions/guideDelegate'
import type { PlotDelegate } from '../companions/plotDelegate'
import type { TaskDelegate } from '../companions/taskDelegate'
import type { SecretSkillDirector } from '../effects/manuals/secretSkillDirector'
import type {
  Fighter,
  FightOver,
  FightState,
  HeadPlace,
  HurtRanks,
  PlayedLog,
  RebornOffer,
  Speech,
} from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import type { ListMainFightSkin } from '../list/fighterList'
import type { ResultBox } from '../results/resultBox'
import type { Ownership } from '../roster/ownership'
import { gridPlace, peoplePlace } from '../roster/slots'
import * as anger from './anger'
import * as arrivals from './arrivals'
import * as blows from './blows'
import * as bullets from './bullets'
import * as changes from './changes'
import * as courage from './courage'
import * as deaths from './deaths'
import * as formations from './formations'
import * as guides from './guides'
import * as heads from './heads'
import * as hits from './hits'
import * as hpBars from './hpBars'
import * as hud from './hud'
import * as infoBar from './infoBar'
import * as landing from './landing'
import * as leaving from './leaving'
import * as levels from './levels'
import * as life from './life'
import * as lookup from './lookup'
import * as outcomes from './outcomes'
import * as ownDeath from './ownDeath'
import * as owners from './owners'
import type { BottomBar, Bullet, HpBar, PlaceBar, SmallHpBar } from './parts'
import * as reentry from './reentry'
import * as roster from './roster'
import * as showList from './showList'
import * as skills from './skills'
import * as snapshot from './snapshot'
import * as speech from './speech'
import * as targets from './targets'
import * as throne from './throne'

type Head = FightHeadBase
type Id = FighterId
/**
 * A snapshot may come bare or wrapped in `fightResult`. The constructor and `show` accept both,
 * while `_data` holds the one form that the modules read.
 */
type Data = FightSnapshot | { fightResult: FightSnapshot }
/**
 * A push seldom carries a whole fighter. A field missing from a change says nothing about that
 * fighter, so it must not be read as zero or empty.
 */
type Change = Partial<Fighter>
type SkillSide = 'atk' | 'def'

/**
 * The one scene in which every fight runs. Its delegate knows the rules of the place, its snapshot who is there; pushes
 * and logs do the rest. This is its table of contents: each member stands in the file it names, and some sixty kinds of
 * scenes replace members of their own. So whatever belongs to the scene is reached through it, never past it, and any
 * companion, bar or head may be missing.
 */
// biome-ignore format: a line for each member
export class FightPanel extends UIComponent {
  /** The ground reaches behind notch and menus. */
  readonly __fullui = 1

  // The skin; only `grp_1` is in all of them.
  declare my?: Head | null
  /**
   * `declare` gives a type and creates no property. A part that the skin does not bring therefore
   * reads as undefined, and the question marks make callers check for it.
   */
  declare grp_1: Group
  declare moveContainer?: Group
  declare container?: DisplayContainer
  declare hurtContainer?: DisplayContainer
  declare storyNode?: Group
  declare grp_1_img?: Group
  declare grp_1_label?: Group
  declare grp_enemy?: Group
  declare grp_bottom?: Group
  declare grp_hpContainer?: Group
  declare grp_plotContainer?: Group
  declare grp_seattip?: Group
  declare lbl_seattip?: Label
  declare layer_label?: DisplayContainer
  declare bg_fight?: Image
  declare bg_fight1?: Image
  declare cop_top?: PlaceBar
  declare cop_bottom?: BottomBar
  declare g_name?: Group
  declare lbl_name?: Label
  declare lbl_buff?: Label
  declare pro_hp?: HpBar
  declare pro_hp_boss?: SmallHpBar
  declare btn_ownerAtk?: Button & { img: Image; g_mv: Group }
  /** How worn the player's things are. */
  wornThings?: WearQuickShowComponent

  // Parts of the bottom bar.
  atk_mode?: ToggleButton
  btn_more?: ToggleButton
  btn_invite?: Button
  btn_patternSet?: Button
  btn_back?: Button
  btn_enemy?: Button
  g_log?: Group

  // The scene.
  _fightType!: FightType
  _delegate!: FightDelegate
  /**
   * This is the snapshot object itself, not a copy. A successful re-entry puts another object
   * here, so code that waits for an answer or a timer should read `_data` again afterwards instead
   * of keeping the old reference.
   */
  _data!: FightState
  /** Heads and blows show from now on. */
  _isReady = false
  _hasInitView = false
  /** A replay brought music of its own. */
  _changeBgm = false
  /** Counts re-entries: only the last one asked for still matters. */
  _entries = 0
  /** The line to the scene's server is down. */
  _isCut = false
  /** The mission whose fighters show. */
  _level = 0
  _tickId: Disposable | null = null
  _mapDisposeArr: Disposable[] = []

  // Who is there.
  playerList: Head[] = []
  /** Everybody else: monsters, bosses, people. */
  monsterList: Head[] = []
  /**
   * The player's id among the fighters, 0 until it is known. It is another key than the account's
   * `uId`; the two may be equal, as 5 and 5 in the tests, but must not be swapped.
   */
  _myId: Id = 0
  _meInfo: Fighter | null = null
  /**
   * 0 stands for no target. `selectTarget` also turns an undefined id into 0 before it hands it
   * on.
   */
  _myTarget: Id = 0
  _myHunt: Id = 0
  _npcPerchCount = 0
  _npcFreeCount = 0
  /**
   * 0 means that no limit was set, and `allPlayerCount` then works the number out from `maxCount`
   * and the free places.
   */
  _playerMaxCount = 0
  _curShowPsNum = 0
  _curShowBiaoCheID: Id = 0
  _curGuildId = 0
  _guildMembers: Map<number, number> | null = null
  _newPs: Fighter | null = null
  _enterTipTime = new Map<number, number>()
  _escapeTickList: Disposable[] = []
  _dieTime = 300
  _lock: Disposable | null = null
  _lockNum = 0
  _bossIds: Id[] = []
  /**
   * Holds one id or a list of them, so a plain comparison with an id is not enough; both forms
   * have to be handled.
   */
  _bossId: Id | Id[] = []
  _selectFighterMap: Partial<Record<FightHeadType, Fighter>> = {}
  /**
   * These caches find heads by id, and null means that they have to be built again. Whoever adds,
   * removes or recycles heads has to call `resetTickCache2`, or a lookup may return a head that no
   * longer stands for that fighter.
   */
  _getFightCache: Map<Id, Head> | null = null
  _getPlayerCache: Map<Id, Head> | null = null
  _getMonsterCache: Map<Id, Head> | null = null
  _playerHeadByUID: Map<number, Head> | null = null
  /**
   * Finds fighter records, not heads, and so has a reset of its own.
   */
  _getFighterInfoCache: Map<Id, Fighter> | null = null

  // Whose boss it is, and what the bars show.
  _ownership: Ownership | null = null
  _ownerMap = new Map<Id, Id>()
  _ownerInfo: Fighter | null = null
  _curOwnerIcon = ''
  _setTime = 0
  __bossHead__: Head | null = null

  // Blows.
  _tick = 0
  /**
   * Entries can be null, so a loop over the bullets has to check each one before using it.
   */
  _bullets: (Bullet | null)[] = []
  /** Openings of great blows. */
  _openings: Disposable[] = []
  _killer: Fighter | null = null
  _isGuide = false
  _atkTip: UIComponent | null = null
  _violentMv: MoviePlayer | null = null
  _removeLockTick: Disposable | null = null
  lockTime = 100
  _p0 = new Point()
  _p1 = new Point()
  _p2 = new Point()
  _p3 = new Point()

  // Skills.
  _skillTypeMap: Partial<Record<SkillSide, 0 | 1>> = {}
  _mijiTypeMap: Partial<Record<SkillSide, 0 | 1>> = {}
  _juexueTick: Disposable | null = null
  _juexueDefTick: Disposable | null = null
  _juexueMovie: MoviePlayer | null = null
  _envMovie: MoviePlayer | null = null

  // Falls, results and the way out.
  _meDie: PlayedLog | null = null
  _drop = false
  _deathBox: ResultBox | null = null
  _isClickBack = false
  /**
   * A list of things to dispose of, not a flag. An empty array counts as true in a condition, so
   * ask for its length.
   */
  gameOver: Disposable[] = []
  _overResList: FightOver[] = []
  _overObj = new Map<Id, FightOver>()
  _lastBox: UIComponent | null = null
  /** Results that the player looks at. */
  readonly _results = new Set<UIComponent>()
  /** Levels and quests are told after the result. */
  _holdsEffects = false
  _lockTick: Disposable | null = null

  // Levels, formations, the throne.
  _levelMove: Disposable | null = null
  _fixScene: Disposable | null = null
  _handlePickCrossThread: Disposable | null = null
  _isPickCrossThreadTip = false
  _tacticsInfo = ''

  // Bars and backgrounds.
  _fighterSelect: ListMainFightSkin | null = null
  _isSelectShow = false
  _roomLabel: Label | null = null
  _scaleMotion: Disposable | null = null
  _shakeId: Disposable | null = null
  _visibleWatch: Disposable | null = null

  // Companions.
  _plotDelegate: PlotDelegate | null = null
  _taskDelegate: TaskDelegate | null = null
  _guideDelegate: GuideDelegate | null = null
  _mijiDelegate: SecretSkillDirector | null = null
  _btnView: MissionEntranceView | null = null
  _armFashionWearCpt: UIComponent | null = null

  /** Opens a scene; kinds of scenes have one of their own. */
  static show(type: FightType, data: Data, delegate?: FightDelegate): UIComponent { return life.show(new this(type, data, delegate)) }

  /**
   * `show` calls `new this` with the first three arguments, so it opens the class it is called on.
   * A scene with a constructor of its own must keep those three in this order; the skin is a
   * fourth argument that `show` does not pass.
   */
  constructor(type: FightType, data: Data, delegate?: FightDelegate, skin = 'MainFightSkin') {
    super()
    // Without a delegate nothing is built here, and the fields marked with `!` stay undefined.
    // Methods that read `_delegate` directly, such as `canReborn`, must not be called until it is
    // set.
    if (delegate) life.build(this, type, data, delegate)
    // The skin comes after `build`, so the state of the scene is there when its parts are
    // attached. Fields that a subclass initialises run later still and would overwrite what this
    // constructor put under the same name.
    setSkin(this, skin)
  }

  // life, snapshot, reentry: in, through lost connections, and out
  get isNeedMs(): boolean { return true }
  override onReady(): void { life.onReady(this) }
  override onResize(): void {
    super.onResize()
    // The base class takes the new size first, because ground and bars are fitted to the place and
    // scale the panel has afterwards. A resize before `_isReady` leaves them alone.
    if (this._isReady) this.refreshBg()
  }
  initView(first = true): void { snapshot.initView(this, first) }
  recycleAll(): void { snapshot.recycleAll(this) }
  refreshFightPanel(): Promise<void> { return reentry.refreshFightPanel(this) }
  /**
   * A cut line also ends what was waiting for an answer: an entry still under way no longer
   * counts, and a move between levels gives touches and 'switch_scene' back.
   */
  socketClose(): void { reentry.socketClose(this) }
  /**
   * Enters the place again for a fresh snapshot. By the time it arrives, a newer entry may have
   * been asked for, the line may be down again or the scene may be closed, so each wait has to be
   * followed by a check. With two entries under way, only the answer to the second is taken, even
   * if the first arrives last. A null answer leads the player out.
   */
  socketReconnect(): Promise<void> { return reentry.socketReconnect(this) }
  reconnectError(): void { reentry.reconnectError(this) }
  gamePause(): void { reentry.gamePause(this) }
  gameResume(): void { reentry.gameResume(this) }
  onDisposeGame(): void { reentry.onDisposeGame(this) }
  showBGM(): void { life.showBGM(this) }
  /**
   * Runs on without a plot companion; the optional call then does nothing.
   */
  plotTick(now: number): void { this._plotDelegate?.plotTick(now) }
  bulletTick(): boolean { return life.bulletTick(this) }
  /**
   * With no scene id the question is about whichever scene is open. If another scene is named,
   * `otherwise` is the answer to give, so one panel does not speak for a scene it does not show.
   */
  onGetVisible(otherwise = false, sceneId?: string): boolean { return life.onGetVisible(this, otherwise, sceneId) }
  onVisible1(shown: boolean): void { life.onVisible1(this, shown) }
  onVisible(): void { life.onVisible(this) }
  resetTickCache(): void { this._getFighterInfoCache = null }
  /**
   * The four caches are views of the same heads and are dropped together. Clearing just one would
   * let `getFighter` and `getPlayer` disagree about who is there.
   */
  resetTickCache2(): void { this._getFightCache = this._getPlayerCache = this._getMonsterCache = this._playerHeadByUID = null }
  /**
   * Stops the tick but keeps the reference, so a `_tickId` that is not null does not prove that
   * the tick still runs.
   */
  removeTick(): void { this._tickId?.dispose() }
  /**
   * Everything a scene starts has to end here, even if it closes in the frame it was opened. A
   * test opens and closes sixty scenes and expects as many timers, ticks and listeners as before,
   * so a new subscription needs a matching disposal.
   */
  override onExit(): void { life.onExit(this) }
  /** Something changed in the fight: a push, or null after a layout. For scenes. */
  fightInfoChange(_push: unknown): void {}

  // levels, formations, throne
  switchScene(): Promise<void> { return levels.switchScene(this) }
  /**
   * A change of level holds the touches and sets 'switch_scene' to 1 from the first step to the
   * last. The old level is left before the new one is entered. On refusal, error, a cut line or a
   * closed scene both holds must still be released, or the player could not tap anything.
   */
  switchDone(): Promise<void> { return levels.switchDone(this) }
  /**
   * Call this through the panel and not straight from `levels`: scenes can override it, and a test
   * counts the calls made here after a reconnection.
   */
  mapEnterEffect(): void { levels.mapEnterEffect(this) }
  /**
   * A player held by a lock stays until it ends and is then taken out without a second event, so
   * the wish to leave has to be remembered or asked again.
   */
  onMissionCrossChange(): void { levels.onMissionCrossChange(this) }
  checkScene(): void { levels.checkScene(this) }
  onSceneTacticsChange(guild?: number): void { formations.onSceneTacticsChange(this, guild) }
  updateCrossThreadTimeSpot(): void { throne.updateCrossThreadTimeSpot(this) }
  disposeHandlePickCrossThread(): void { throne.disposeHandlePickCrossThread(this) }
  /**
   * Receives the head instead of the panel, so the mark can depend on nothing but this head and
   * the owner's id. The head may be null when the fighter is not shown.
   */
  onUpdateIsCorssThreadOwner(head: Head | null, owner: Id): void { throne.onUpdateIsCorssThreadOwner(head, owner) }
  onUpDateIsCrossThreadHolder(head: Head | null, holder: Id): void { throne.onUpDateIsCrossThreadHolder(head, holder) }

  // hud: bars, backgrounds, what the player's own record changes
  refreshBg(): void { hud.refreshBg(this) }
  initMoveContainer(): number { return hud.initMoveContainer(this) }
  placeLevels(): void { hud.placeLevels(this) }
  getBg(): Image | undefined { return this.bg_fight }
  shake(): void { hud.shake(this) }
  removeShake(): void { hud.removeShake(this) }
  /**
   * Text from 'WORLD' goes on to `showTalk` with the speaker's uId. It is wrapped as `foreign`,
   * because a message such as 'main@atk' looks like a key of the game's own texts and would
   * otherwise be translated.
   */
  updateChat(channel: string, message: hud.ChatLine): void { hud.updateChat(this, channel, message) }
  refreshRoomNum(): void { hud.refreshRoomNum(this) }
  onTiliNumUpdate(): void { hud.onTiliNumUpdate(this) }
  /**
   * The toggle has already flipped when this is asked, but it shows what the server has confirmed.
   * If the answer is undefined, it goes back to the value in the record and no tip appears.
   */
  modeChange(onWords = 'main@fightMode3'): Promise<void> { return hud.modeChange(this, onWords) }
  atkModeChange(): void { hud.atkModeChange(this) }
  /**
   * The record can change in a scene that has no such toggle, so there is a check before the
   * toggle is brought in line.
   */
  autoChange(): void { if (this.atk_mode) this.atkModeChange() }
  onPatternSet(): void { hud.onPatternSet(this) }
  onInvite(): void { hud.onInvite(this) }
  filter(player: { uId: number }): boolean { return hud.filter(this, player) }
  showHideFighters(): void { hud.showHideFighters(this) }
  onUpDateLevel(): void { hud.onUpDateLevel(this) }
  onMyKillChange(): void { hud.onMyKillChange(this) }
  onMyTokenChange(): void { hud.onMyTokenChange(this) }
  onUpDateEnemyState(): void { hud.onUpDateEnemyState(this) }
  refreshMy(): void { this.my?.refresh() }
  refreshAllPlayerHeads(): void { hud.refreshAllPlayerHeads(this) }
  onClickMyHead(): void { hud.onClickMyHead(this) }
  /**
   * The head's name wins while its `hideTs` lies in the future; after that the name comes from the
   * record. A test calls this on an object that has only `my`, so it must not come to need other
   * fields.
   */
  getMyName(): string { return hud.getMyName(this) }

  // roster, showList, heads, lookup, arrivals: who is there, who is shown, and where
  get maxCount(): number { return 15 }
  /**
   * A `_playerMaxCount` other than 0 wins outright, and the free places are not added to it: 10
   * stays 10. With 0 and three free places the result is 15 + 3 = 18. `maxCount` is a getter, so a
   * scene that overrides it changes this sum too.
   */
  get allPlayerCount(): number { return this._playerMaxCount || this.maxCount + this._npcFreeCount }
  /** Lays out all heads; false when it could not, or only later. */
  onTick(force = false): boolean { return roster.onTick(this, force) }
  onTick_recycleMPHeads(heads: Head[]): void { roster.onTick_recycleMPHeads(heads) }
  afterTick(): void { roster.afterTick(this) }
  onEscapeTick(): void { roster.onEscapeTick(this) }
  playerShowList(): Fighter[] { return showList.playerShowList(this) }
  getNPCShowList(withTask = true): Fighter[] { return roster.getNPCShowList(this, withTask) }
  sortNpc(roles: Fighter[]): Fighter[] { return roster.sortNpc(roles) }
  /**
   * The slot alone decides here. The role is passed for scenes that place somebody by who he is.
   */
  getPos(slot: number, _role: Fighter | null = null): HeadPlace { return gridPlace(slot) }
  /**
   * The places of people depend on `maxCount`, so a scene that overrides that number moves them as
   * well.
   */
  getNPCPos(slot: number, _role?: Fighter): HeadPlace { return peoplePlace(slot, this.maxCount) }
  /**
   * A role without a `cId` is looked up as 0, so the delegate has to give a place for 0 too.
   */
  getBossPos(role: Fighter): HeadPlace { return this._delegate.getBossPos(role.cId ?? 0) }
  getTopPos(_role: Fighter): HeadPlace | undefined { return undefined }
  playerScaleX(_role: Fighter): number { return 1 }
  playerScaleY(_role: Fighter): number { return 1 }
  getIsSpecialMap(_role: Fighter): boolean { return false }
  /**
   * Gives the head back as it came. An override may return another head or null, so callers have
   * to go on with the result and not with the head they passed in.
   */
  onSpecialMapFun(head: Head | null, _role: Fighter, _place: HeadPlace): Head | null { return head }
  /**
   * The role is not used here; it is there for scenes that choose the kind of head by who stands
   * before them.
   */
  createFightHead(_role: Fighter): Head { return heads.createFightHead(this) }
  /**
   * May return undefined, so a caller cannot count on a head for each role it adds.
   */
  addPlayer(role: Fighter, asPlayer = true): Head | undefined { return heads.addPlayer(this, role, asPlayer) }
  addBoss(role: Fighter): Head | undefined { return heads.addBoss(this, role) }
  isAlwaysUpdateUserInfo(_head: Head): boolean { return heads.isAlwaysUpdateUserInfo(this) }
  getNpcFunName(role: Fighter): string | null { return heads.getNpcFunName(this, role) }
  /** A head; asked for another scene it hands the id on, for whoever is asked next. */
  getFighter(id: Id, sceneId: string | null = null): Head | null { return lookup.getFighter(this, id, sceneId) }
  /**
   * A miss can be null or undefined, so a test for just one of them is not enough.
   */
  getFighterByCId(cId: number, kind: 'npc' | 'monster' | 'player'): Head | null | undefined { return lookup.getFighterByCId(this, cId, kind) }
  getFighterInfo(id: Id): Fighter | undefined { return lookup.getFighterInfo(this, id) }
  getPlayer(id: Id): Head | undefined { return lookup.getPlayer(this, id) }
  /**
   * Expects the account's `uId`, while `getPlayer` and `getFighter` expect the id within the
   * fight.
   */
  getPlayerByUID(uId: number): Head | null { return lookup.getPlayerByUID(this, uId) }
  getMonster(id: Id): Head | undefined { return lookup.getMonster(this, id) }
  isUser(id: Id): boolean { return lookup.isUser(this, id) }
  isNPC(type: FightHeadType): boolean { return roster.isNPC(type) }
  isTopBoss(role: Fighter): boolean { return this._delegate.isTopBoss(role) }
  isMyCamp(id: Id): boolean { return lookup.isMyCamp(this, id) }
  isMyServer(role?: Change | null): boolean { return lookup.isMyServer(role) }
  isSameGuild(head: Head | null, id: Id): boolean { return lookup.isSameGuild(this, head, id) }
  campTip(): void { lookup.campTip() }
  serverTip(): void { lookup.serverTip() }
  myGuildId(): number { return lookup.myGuildId(this) }
  guildMember(): number { return lookup.guildMember(this) }
  guildMvChange(): void { formations.guildMvChange(this) }
  userListChange(): void { roster.userListChange(this) }
  userChange(push: FightRolePush): void { arrivals.userChange(this, push) }
  roleLeave(push: FightRolePush): void { arrivals.roleLeave(this, push) }
  bossAppear(push: FightAppearPush): void { arrivals.bossAppear(this, push) }
  onFightDataChange(push: FightTimerPush): void { arrivals.onFightDataChange(this, push) }
  userInfoChange(): void { heads.userInfoChange(this) }
  onUpDateWearHandler(): void { heads.onUpDateWearHandler(this) }
  refreshGrpPos(): void { hud.refreshGrpPos(this) }
  needRemove(role: Fighter): boolean { return arrivals.needRemove(this, role) }
  filterList(): void { arrivals.filterList(this) }

  // targets, owners, changes, hpBars, infoBar: whom the player fights, whose the boss is, what becomes of everybody
  selectTarget(id: Id | undefined, sceneId: string, role?: Change | null, head?: Head | null): Promise<void> { return targets.selectTarget(this, { id: id ?? 0, sceneId, role, head }) }
  /**
   * The reply is left aside and only the id and head that were asked for are passed on. It stays
   * in the signature for overrides.
   */
  onSelectTargetCall(_reply: unknown, id: Id, head?: Head | null): void { targets.onSelectTargetCall(this, id, head) }
  setMyTarget(id: Id): void { targets.setMyTarget(this, id) }
  selectWithCmd(command: targets.ListCommand, sceneId: string): void { targets.selectWithCmd(this, command, sceneId) }
  /**
   * Refuses the target the player already has. With `_myTarget` 7, the id 7 gives false and 9
   * gives true; -1 passes whatever the target is. With no target chosen, 0 is refused too.
   */
  canSelect(id: Id): boolean { return id === -1 || id !== this._myTarget }
  canFightNpc(_id: Id): boolean { return true }
  /** After a lost connection, for scenes. */
  autoSelectTarget(): void {}
  playerFightScene(): boolean { return this._delegate.playerFightScene() }
  atkRange(): number { return targets.atkRange(this) }
  clearAtk(): void { targets.clearAtk(this) }
  statusChange(): void { owners.statusChange(this) }
  isAttackingOwner(): boolean { return owners.isAttackingOwner(this) }
  bossStatus(): { die: boolean; monster: Change } { return owners.bossStatus(this) }
  ownerClick(): void { owners.ownerClick(this) }
  setOwner(head: Head, owner: Change | null): void { head.setOwner(owner) }
  onUpDateIsBossOwner(head: Head | null, ids: Id[] = []): void { owners.onUpDateIsBossOwner(this, head, ids) }
  /**
   * `key` names the field of the change that says who is meant. A change that carries only a `uId`
   * needs 'uId' here, as the default looks for the fight id.
   */
  onPlayerPropertyChange(change: Change, key: 'id' | 'uId' = 'id'): void { changes.onPlayerPropertyChange(this, change, key) }
  /** Whether a head was redrawn, here and for several. */
  onMonsterPropertyChange(change: Change & { sceneId?: string }): boolean { return changes.onMonsterPropertyChange(this, change) }
  onMonsterPropertyChange2(push: FightSeveralPush): boolean { return changes.onMonsterPropertyChange2(this, push) }
  updateTopHp(head: Head, log: PlayedLog): void { hpBars.updateTopHp(this, head, log) }
  setHp(max: number, hp: number, pushTime: number, head: Head): void { hpBars.setHp(this, max, hp, pushTime, head) }
  updateBossHp(reset = false): void { hpBars.updateBossHp(this, reset) }
  refreshFightInfo(): void { infoBar.refreshFightInfo(this) }

  // blows, hits, bullets, landing, speech: logs, what flies and strikes, who says what
  oneFight(push: FightLogPush): void { blows.oneFight(this, push) }
  actAttackItem(log: PlayedLog, delay: number): void { blows.actAttackItem(this, log, delay) }
  /** True when it kills its target or the player. */
  beforeFight(log: PlayedLog): boolean | undefined { return blows.beforeFight(this, log) }
  underAttack(push: FightLogPush): void { blows.underAttack(this, push) }
  /**
   * The attacker's head may be null but the target's may not: a blow can land although nobody is
   * shown to strike it. What follows from the hit belongs in `onHit`, so that it keeps step with
   * what is seen.
   */
  oneHit(sceneId: string, atk: Head | null, def: Head, onHit: () => void, log: PlayedLog, index: number): void { hits.oneHit(this, sceneId, atk, def, onHit, log, index) }
  /**
   * `arrive` may be null, which makes a bullet that flies without any consequence at its end.
   */
  oneBullet(log: PlayedLog, atk: Head, def: Head, bullet: MoviePlayer, arrive: (() => void) | null, cost: number, target: Point, atkStage: Point, defStage: Point): void { bullets.oneBullet(this, log, atk, def, bullet, arrive, cost, target, atkStage, defStage) }
  getBulletTargetPos(head: Head, point: Point): Point { return hits.getBulletTargetPos(head, point) }
  randomShout(log: PlayedLog, cards: number[]): void { speech.randomShout(this, log, cards) }
  skillShout(shout: Speech): void { speech.skillShout(this, shout) }
  /**
   * By default the words are matched to a head by fight id and last 1000 ms. Chat knows its
   * speakers by account, so it passes true for `byUid`, and 2000 ms.
   */
  showTalk(words: Speech, byUid = false, ms = 1000, side = ''): void { speech.showTalk(this, words, byUid, ms, side) }
  talkDirChange(head: Head, place: { x: number }): void { speech.talkDirChange(this, head, place) }
  dieNoNotice(id: Id, sceneId?: string): void { blows.dieNoNotice(this, id, sceneId) }
  fightTargetNone(ids: Id[]): void { blows.fightTargetNone(this, ids) }
  isFighting(type: FightHeadType): boolean { return blows.isFighting(this, type) }
  /**
   * True for everything but a replay, so it does not tell whether a boss is in the scene.
   */
  isBossFight(): boolean { return !this._delegate.isReplay() }
  isViolent(head: Head): boolean { return speech.isViolent(head) }
  setViolent(announce = false): void { speech.setViolent(this, announce) }
  setHurtContainer(own: boolean): void { landing.setHurtContainer(this, own) }
  removeLock(): void { blows.removeLock(this) }
  /** A boss fell, and no result came. For scenes, as the next one. */
  noPushOver(): void {}
  showFightInfo(_data: unknown): void {}

  // skills, anger: ultimates, secret manuals, power
  act_skill(side: SkillSide, id: Id, sceneId: string, role: Fighter, head: Head): Promise<void> { return skills.act_skill(this, side, id, sceneId, role, head) }
  act_miJi(side: SkillSide, id: Id, sceneId: string, role: Fighter, head: Head): Promise<void> { return skills.act_miJi(this, side, id, sceneId, role, head) }
  angerChange(push: FightAngerPush & { pushTime?: number }): void { anger.angerChange(this, push) }
  juexueStart(side: SkillSide, end: number): void { skills.juexueStart(this, side, end) }
  juexueEnd(sides: string): void { skills.juexueEnd(this, sides) }
  /**
   * The side plays no part here; the companion is told just the end, and without a companion
   * nothing starts.
   */
  mijiStart(_side: SkillSide, end: number): void { this._mijiDelegate?.miJiStart(end) }
  /**
   * Clears both sides whichever one is given, and does so before the companion hears of the end.
   * The map is replaced, so a reference taken earlier keeps the old entries.
   */
  mijiEnd(_side?: SkillSide): void { this._mijiTypeMap = {}; this._mijiDelegate?.miJiEnd() }
  setSkillProperty(role: Fighter | null | undefined, kind: SkillKind, key: keyof SkillState, value: number): void { skills.setSkillProperty(role, kind, key, value) }
  getJuexueMvName(stage: string, group?: number, level?: number): string { return skills.getJuexueMvName(stage, group, level) }
  getJuexueSound(stage: string, group?: number, level?: number): string { return skills.getJuexueSound(stage, group, level) }
  isHighJuexue(level?: number): boolean { return skills.isHighJuexue(level) }
  dbVisible(): void { skills.dbVisible(this) }

  // deaths, ownDeath, outcomes, courage: who fell, getting up, results
  fighterDie(head: Head, log?: PlayedLog | null, attacker?: Id | null): void { deaths.fighterDie(this, head, log, attacker) }
  delayRemove(id: Id, head: Head | null, isMonster = true): void { deaths.delayRemove(this, id, head, isMonster) }
  isRemoveMsOnDie(id: Id): boolean { return deaths.isRemoveMsOnDie(this, id) }
  dieNow(_head: Head): boolean { return true }
  tickNow(_role: Fighter): boolean { return false }
  waitRecover(id: Id): void { deaths.waitRecover(this, id) }
  getDieEffectDelay(attacker: Id): number { return deaths.getDieEffectDelay(this, attacker) }
  checkDie(): void { deaths.checkDie(this) }
  isBossDead(type?: FightHeadType, except?: number): boolean { return deaths.isBossDead(this, type, except) }
  getBossHeadList(): Head[] { return deaths.getBossHeadList(this) }
  /** A boss fell. For scenes. */
  setDie(): void {}
  myDie(): void { ownDeath.myDie(this) }
  meDrop(): void { ownDeath.meDrop(this) }
  /**
   * A place that allows no rebirth answers 0, and so false comes back; 1 is enough for true.
   */
  canReborn(): boolean { return this._delegate.maxRebornTime() > 0 }
  rebornData(): RebornOffer { return ownDeath.rebornData(this) }
  reborn(): void { ownDeath.reborn(this) }
  fightOver(push: FightOverPush): void { outcomes.fightOver(this, push) }
  delayOver(): void { outcomes.delayOver(this) }
  /**
   * There is no ranking unless a scene brings one, so callers must be ready for null.
   */
  getRankList(): HurtRanks | null { return null }
  /** A result was seen. For scenes. */
  resultExit(): void {}
  setInspire(level: number): void { courage.setInspire(this, level) }
  createInspireView(): void { courage.createInspireView(this) }
  fightInspire(kind: 'gc' | 'prop'): Promise<void> { return courage.fightInspire(this, kind) }

  // leaving
  needLeave(): boolean { return leaving.needLeave(this) }
  /** True when no further tap is wanted, though the scene may decide later. */
  onBack(clicked = false, _keepResult = false, jump = true): boolean { return leaving.onBack(this, clicked, jump) }
  forceLeave(jump = true): void { leaving.forceLeave(this, jump) }
  /**
   * A step of its own, so that a scene can override `leaveBattle` to do something first and still
   * reach the common way out through `leaveBattle1`. An override of `leaveBattle1` changes both.
   */
  leaveBattle(jump = true): void { this.leaveBattle1(jump) }
  /**
   * Two quick taps on the way back must end in one leave at the server, so a repeated call has to
   * do no harm. 'leave_fight' and 'exit_wb_fight' are sent before the scene closes.
   */
  leaveBattle1(jump = true): void { leaving.leaveBattle1(this, jump) }
  meLockInfo(): void { leaving.meLockInfo(this) }

  // guides
  getComp(name: string | DisplayObject): string | DisplayObject { return guides.getComp(this, name) }
}

/** What a panel learns of a tap on somebody. */
export type Tap = Parameters<FightPanel['selectTarget']>

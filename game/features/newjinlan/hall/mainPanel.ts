/*
 * Shows the guild's hall on top of the fight panel: members stand where fighters would, and
 * buildings lead to the guild's other views. show1 takes a snapshot from hallDelegate and opens
 * the panel; onReady then wires events and taps, settles the greeting and fills the board.
 * Afterwards bus events and the cached guild home refresh single parts, with JinLanModel as the
 * common source. checkWelcome compares the guild with the stored last_guild, and so also leads out
 * a player who has lost his. onExit undoes what onReady set up outside the panel.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { callLater } from '../../../../engine/time/frame'
import type { ProgressBar } from '../../../../engine/ui/controls'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import type { SkinComponent } from '../../../../engine/ui/skinComponent'
import { cache } from '../../../../framework/data/cache'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { put } from '../../../../framework/runtime/events'
import { platformPort } from '../../../../framework/runtime/platformPort'
import { singleton } from '../../../../framework/runtime/singleton'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { Fighter, HeadPlace } from '../../../battle/fighter'
import { FightPanel, type Tap } from '../../../battle/panel/fightPanel'
import { inRow } from '../../../battle/roster/slots'
import { UIEvents } from '../../../core/const/events'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import { OpenModule } from '../../../core/openers/openModule'
import { checkDayChange } from '../../../core/player/dayChange'
import { getGameSetValue, setGameSetValue } from '../../../core/player/gameSet'
import { isSelf } from '../../../core/player/players'
import { getUserField } from '../../../core/player/userField'
import { SpotStatEvent } from '../../../core/report/statEvents'
import { spotStat } from '../../../core/report/statReport'
import { getSessionValue, setSessionValue } from '../../../core/session/sessionValues'
import { getSafeArea } from '../../../core/util/safeArea'
import { disposeNull } from '../../../core/view/delays'
import { keepFitted, reachEdges } from '../../../core/view/layout'
import { guildHomeKey } from '../../../models/guild/guildHome'
import { type GuildMember, JinLanModel } from '../../../models/guild/jinLanModel'
import { FightHeadType, FightType } from '../../../shared/fight'
import { FunKey } from '../../../shared/funKey'
import { PropId } from '../../../shared/propIds'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { CommonLookBox, type LookedAt } from '../../../ui/people/lookBox'
import type { CoinItem } from '../../../ui/shop/coinItem'
import { ShopMainPanel } from '../../../ui/shop/shopMainPanel'
import { isComing } from '../../../ui/shop/shopTabs'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { attachModule } from '../../../ui/views/moduleBehavior'
import { closeAllPanels } from '../../../ui/views/topView'
import { UIOpen } from '../../../ui/views/uiOpen'
import { addPressScale } from '../../../ui/widgets/pressScale'
import { breathe } from '../../../ui/widgets/tweenEffects'
import { jumpTo } from '../../../world/router/jumpTo'
import { GuildBossListView } from '../bosses/bossListView'
import { JinLanBuildView } from '../donations/buildView'
import { JinLanZhenfaView } from '../formations/zhenfaView'
import { JinLanMemberListView } from '../members/memberListView'
import { JinLanNoticeEditBox } from '../members/noticeEditBox'
import { JinlanBaokuPanel } from '../treasury/treasuryPanel'
import { BattleEntry } from './battleEntry'
import { type GuildBoard, showGuild, showMembers, showProgress } from './guildBoard'
import { hallDelegate } from './hallDelegate'

declare module '../../../../framework/runtime/events' {
  // Merged into the bus's own interface, so that put and on accept these names with their types.
  // It has no effect at run time.
  interface BusEvents {
    /** To the guild's own controller. */
    'guild.ownerWelcome': true
    guild_zhenfa_read: true
  }
}

/**
 * The most members shown, the player himself not counted.
 */
const mostHeads = 10
/**
 * Heights of the two rows, used by getPos.
 */
const [back, front] = [-150, 124]

/** The guild's hall: its members stand there, and what it offers stands around them. */
export class JinLanMainPanel extends FightPanel implements GuildBoard {
  /** It is open, seen or not. */
  static in = false

  declare img_hall: Image
  declare cop_up: SkinComponent & { scItem: CoinItem; bcItem: CoinItem }
  declare g_guild: Group
  declare lbl_guildname: Label
  declare img_flag: Image
  declare lbl_level: Label
  declare pro_jingyan: ProgressBar
  declare lbl_num: Label
  declare lbl_des: Label
  declare img_bianji: Image
  declare grp_notice: Group
  declare comp_build_1: Group
  declare comp_build_2: Group
  declare comp_build_3: Group
  declare comp_boss: Group
  declare comp_guanli: Group
  declare grp_guildBattle: Group
  declare btn_guildBattle: Image
  declare lbl_time: Label
  /**
   * The pending placement of the edit mark, at most one at a time.
   */
  private marking: Disposable | null = null

  static async show1(): Promise<void> {
    // The delegate outlives the panel, so its number is set to the hall again before each opening.
    hallDelegate.cId = 1
    callLater(() => put(UIEvents.show_hide_userHead, true))
    const snapshot = await hallDelegate.reconnect()
    UIOpen.showPanel(
      new JinLanMainPanel(FightType.guildBoss, snapshot, hallDelegate, 'FullJinlantangChangjingSkin'),
    )
  }

  /** Its bosses, over the open hall. */
  static show2(): void {
    JinLanMainPanel.openTaoyuan()
  }

  static openTaoyuan(): void {
    void GuildBossListView.show()
  }

  override onReady(): void {
    JinLanMainPanel.in = true
    // The name under which UI finds and removes the hall; changing it breaks lookups elsewhere.
    this.setName('JinlanPanel')
    attachModule(this, 'guildboss')
    this.addBehavior(new FullViewBehavior('panel'))
    keepFitted(this, () => reachEdges(this.img_hall))
    // The hall itself reaches behind a notch.
    for (const part of [this.g_guild, this.grp_guildBattle, this.cop_up]) part.top += getSafeArea().top
    // Listening starts before the first filling.
    this.hear()
    this.bindTaps()
    this.checkWelcome()
    this.showBoard()
    showProgress(this)
    super.onReady()
    // The rest of a fight's panel is not there.
    this._isReady = true
    this.initView()
    // The hall passes itself, so that it is spared when the other panels close.
    closeAllPanels(this)
    this.showCoins()
    // Both hold something running, a watch with its countdown and a tween, so they are handed to
    // disposeArr to end with the panel.
    this.disposeArr.push(new BattleEntry(this.grp_guildBattle, this.lbl_time), breathe(this.btn_guildBattle))
    // A request left by someone who wanted the bosses at once. It is cleared right afterwards, so
    // it is met a single time.
    if (getSessionValue('gOpenBossList')) JinLanMainPanel.openTaoyuan()
    setSessionValue('gOpenBossList', 0)
    if (getSessionValue('gOpenBossList_tiaozhan') > 0) JinLanMainPanel.openTaoyuan()
  }

  override onExit(): void {
    JinLanMainPanel.in = false
    // Calls off a placement still waiting, which would otherwise touch a closed panel.
    this.marking = disposeNull(this.marking)
    releaseFeatureRes('guild')
    put(UIEvents.show_hide_userHead, false)
    super.onExit()
  }

  private hear(): void {
    const changes = ['g_set_change', 'g_info_change', 'g_users_change', 'g_all_user_change'] as const
    // A change of the guild's settings thus reaches two listeners, onTick here and showBoard
    // below.
    for (const event of [...changes, 'user_guild_change'] as const) this.on(event, () => this.onTick())
    this.on('g_set_change', this.showBoard, this)
    this.on('g_build_done', () => showProgress(this))
    this.on('g_all_user_change', () => showMembers(this))
    this.on('guild_scene_id_change', this.checkWelcome, this)
    this.on('select_fighter', this.selectTarget, this)
    // The guild home carries both what the board says and how far the guild is, so both are drawn
    // again.
    const showHome = () => {
      this.showBoard()
      showProgress(this)
    }
    cache.onChange(guildHomeKey, showHome, this, this.disposeArr)
    cache.onCache(guildHomeKey, showHome, this, this.disposeArr)
  }

  private bindTaps(): void {
    // The methods are listed unbound and get the panel as their this from tap. openTaoyuan is
    // static and names its class, so it does not depend on that.
    const ways: [DisplayObject, () => unknown][] = [
      [this.comp_build_1, this.build],
      [this.comp_build_2, this.openBaoku],
      [this.comp_build_3, this.openZhenfa],
      [this.comp_boss, JinLanMainPanel.openTaoyuan],
      [this.comp_guanli, this.openJinlan],
      [this.btn_guildBattle, this.openGuildBattle],
      [this.cop_up.scItem, () => JinlanBaokuPanel.show()],
    ]
    for (const [part, go] of ways) {
      addPressScale(part, this)
      this.tap(part, go, this)
    }
    // Kept out of the list above, so the notice answers a tap without the press effect.
    this.tap(this.grp_notice, this.openManage, this)
  }

  private showBoard(): void {
    // showGuild starts a new placement each time; the earlier one is dropped so that the mark
    // follows the latest text alone.
    this.marking?.dispose()
    this.marking = showGuild(this)
  }

  /** What the player has earned for himself, and what belongs to all. */
  private showCoins(): void {
    const { scItem, bcItem } = this.cop_up
    scItem.propId = PropId.jinlanbi
    bcItem.propId = PropId.guildCoin
    for (const item of [scItem, bcItem]) item.showPlus = false
  }

  // Ways

  build(): void {
    // Opens at once only if checkDayChange returns nothing truthy. realBuild is handed over
    // unbound, so it must not come to use this.
    if (!checkDayChange(this.realBuild)) this.realBuild()
  }

  realBuild(): void {
    void JinLanBuildView.show()
  }

  openBaoku(): void {
    if (isComing('brotherContract')) tooltipTR('main@jinlanshopTip')
    else void ShopMainPanel.show('brotherContract')
  }

  openZhenfa(): void {
    if (FunUnlockManager.i.isOpen(FunKey.guild, true)) JinLanZhenfaView.show()
  }

  openJinlan(): void {
    void JinLanMemberListView.show()
  }

  openManage(): void {
    // The same isManager that shows the edit mark decides here, so a tap by an ordinary member
    // opens nothing.
    if (FunUnlockManager.i.isOpen(FunKey.guild, true) && singleton(JinLanModel).isManager())
      UIOpen.openBox(new JinLanNoticeEditBox())
  }

  openGuildBattle(): void {
    void OpenModule.openGuildBattle('begin', 'guildBattle')
  }

  /** The leader greets whoever sees his guild for the first time; who has none any more is led out. */
  private checkWelcome(): void {
    const guild = singleton(JinLanModel)
    const { guildId } = guild
    // Read before last_guild is overwritten below. With 0 stored and guild 9 he is new; at the
    // next opening 9 equals 9 and nobody greets him.
    const isNew = guild.isIn && getGameSetValue('last_guild') !== guildId
    // An empty stored list counts as unseen, the same as none.
    const isUnseen = !getGameSetValue<number[]>('last_guild_zhenfa', []).length
    if (isNew) {
      put('guild.ownerWelcome')
      spotStat({ type: SpotStatEvent.joinBanghui, name: 'Joingroup' })
    }
    if (isNew || (isUnseen && platformPort.getPlatformInfo().name === 'zorbit')) {
      // Stored before the event goes out, so a listener that reads the list finds the new one.
      setGameSetValue('last_guild_zhenfa', guild.getZhenfaActList())
      put('guild_zhenfa_read')
    }
    // Also stores 0 for someone without a guild, so that coming back to the same guild later
    // counts as new.
    setGameSetValue('last_guild', guildId)
    // Whoever has a guild stays; the rest is for those who have none any more.
    if (guildId) return
    // Taken before leaveBattle(), so the choice below rests on how things stood before leaving.
    // Only without such a scene is a jump needed.
    const scene = getSessionValue('in_fight')
    this.leaveBattle()
    if (!scene) void jumpTo('none')
  }

  // Who stands there

  override playerShowList(): Fighter[] {
    const guild = singleton(JinLanModel)
    // Without a guild the hall is empty, whatever lists the model may still hold.
    if (!guild.isIn) return []
    // Those online come first, so the absent get just the places left over: 3 online and 20 away
    // give 3 and 7. The player is removed before the cut and takes none of the ten.
    const others = [...guild.onlineList, ...guild.offlineList].filter((member) => !isSelf(member))
    return others.slice(0, mostHeads).map(asFighter)
  }

  override getPos(slot: number): HeadPlace {
    // Only the height is replaced; everything else about the place is inherited. Slots below inRow
    // form the back row at -150, the others the front row at 124.
    return { ...super.getPos(slot), y: slot < inRow ? back : front }
  }

  override async selectTarget(...[id = 0, sceneId]: Tap): Promise<void> {
    // A tap that belongs to another scene, or an id nobody here has, gives null and is ignored, as
    // is a tap on the player's own head.
    const head = sceneId === hallDelegate.sceneId() ? this.getFighter(id) : null
    if (head && !head.isMe) await CommonLookBox.show(head.getUserInfo as LookedAt, 'look', head)
  }

  // What a fight's panel does otherwise

  override initView(first = true): void {
    super.initView(first)
    // Set after the inherited initView, so that the guild's group ends up visible whatever that
    // did.
    this.g_guild.visible = true
  }

  override myGuildId(): number {
    return 0
  }

  override needLeave(): boolean {
    // Without a guild the answer is no, and the inherited check is not even asked.
    return getUserField('guildId') > 0 && super.needLeave()
  }

  /**
   * These empty bodies switch off the inherited work; removing one would bring the fight's
   * behaviour back into the hall.
   */
  override refreshGrpPos(): void {}
  override refreshBg(): void {}
  override showHideFighters(): void {}

  override onVisible(): void {
    super.onVisible()
    // Put again whenever the panel becomes visible, while onExit puts false.
    put(UIEvents.show_hide_userHead, true)
  }
}

/** Those who are away stand there in grey. All are of one server, which heads would name in place of the level. */
function asFighter({ uId, online, sId: _, ...member }: GuildMember): Fighter {
  const guild = getUserField('guildId')
  // Nobody is hurt here, so health is a constant 100 of 100.
  const role = { ...member, uId, id: uId, guild, type: FightHeadType.Player, hp: 100, maxHp: 100 }
  // Only exactly 1 means present; any other number, such as 500, turns the head grey.
  return { ...role, _offline_: online !== 1 } as unknown as Fighter
}

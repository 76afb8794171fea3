/*
 * Builds openers from two parts: a description of the feature to load and a function that picks
 * and shows one of its views. plain joins them, so a call first goes through openFeature and then
 * hands the loaded bundle and the caller's own arguments to that function. Where a feature has
 * several views, an early argument chooses among them, and the tuple types tie each choice to the
 * values it needs. Clicks are reported only once the bundle is there.
 */
import type { FundType } from '../../shared/offers/funds'
import { ModuleClickEvent as click, SpotStatEvent } from '../report/statEvents'
import { spotStat, statClick } from '../report/statReport'
import { inSession } from '../session/onSessionEnd'
import { screens } from '../session/screens'
import { type Bundles, type Feature, openFeature } from './bundles'
import { ArmTabType, type DailyWelfareType, EquipOpenType, type WelfareType } from './viewTypes'

type Opener<Args extends unknown[]> = (...args: Args) => Promise<void>

/** An opener that only loads the feature and then shows one of its views. What fails in showing it fails the opener. */
function plain<Name extends keyof Bundles, Args extends unknown[]>(
  feature: Feature<Name>,
  show: (bundle: Bundles[Name], ...args: Args) => unknown,
): Opener<Args> {
  // openFeature has to run before anything is awaited, for it reads openWhile's test at once, and
  // openWhile resets that test as soon as the opener has returned its promise. An example:
  // openMail() loads mail and calls show(bundle), where the absent tab becomes 'mail'. Only a
  // promise that show returns is waited for, so a view's promise that is dropped there cannot fail
  // the opener.
  return async (...args) => {
    await show(await openFeature(feature), ...args)
  }
}

/** Views that release their pictures when they close are loaded anew each time, and the player sees that. */
const noRecord = true

/**
 * bagOpener relies on openArm taking 'detail' and then an item id; a change of that order has to
 * be made there too.
 */
export const growthOpeners = {
  openArm: plain(
    { bundle: 'arm', locale: 'arm', theme: 'arm', resGroup: 'arm', noRecord },
    (
      { ArmMainPanel, ArmBookDetailPanel, ArmBookGuidePanel },
      ...[kind, what, source]:
        | [kind?: 'main', tab?: ArmTabType]
        | [kind: 'detail', ...treasure: Partial<Parameters<Bundles['arm']['ArmBookDetailPanel']['show']>>]
        | [kind: 'guide', taskId?: number]
    ) => {
      // Any other kind, or none, means the main panel, and a tab of 0 or undefined becomes
      // ArmTabType.ARM.
      if (kind !== 'detail' && kind !== 'guide') return ArmMainPanel.show(what || ArmTabType.ARM)
      // Without an id the opener logs and ends normally, showing nothing. The test is for
      // undefined alone, so an id of 0 would still reach the panel.
      if (what === undefined) return console.error(`arm book ${kind} not open, id null`)
      return kind === 'detail' ? ArmBookDetailPanel.show(what, source) : ArmBookGuidePanel.show(what)
    },
  ),
  openEquip: plain(
    { bundle: 'role', name: 'equip', theme: 'equip', resGroup: 'equip', noRecord },
    (
      bundle,
      ...[kind, place, grid]:
        | [kind?: EquipOpenType.main, tab?: number]
        | [kind: EquipOpenType.break | EquipOpenType.gemExchange | EquipOpenType.equipExchange]
        | [kind: EquipOpenType.change, position: number]
        | [kind: EquipOpenType.gemchange, position: number, grid: number]
    ) => {
      // The kinds with a view of their own are tested first; main and a missing kind fall through
      // to EquipPanel. There a place of undefined or 0 becomes 1, so openEquip() calls show(1),
      // while change and gemchange pass the place on as it is.
      if (kind === EquipOpenType.break) bundle.EquipBreakPanel.show()
      else if (kind === EquipOpenType.gemExchange) bundle.EquipGemExchangeView.show()
      else if (kind === EquipOpenType.change) bundle.EquipChangeView.show(place)
      else if (kind === EquipOpenType.gemchange) bundle.EquipGemChangeView.show(place, grid)
      else if (kind === EquipOpenType.equipExchange) bundle.EquipExchangeView.show()
      else bundle.EquipPanel.show(place || 1)
    },
  ),
  openTeach: plain({ bundle: 'teach', locale: 'teach', resGroup: 'teach' }, ({ TeachMainPanel }) =>
    TeachMainPanel.show(),
  ),
  openTitle: plain({ bundle: 'title' }, ({ TitleView1 }) => TitleView1.show()),
  openTitleUnlock: plain(
    { bundle: 'title', resGroup: 'titleUnlock', noRecord },
    ({ TitleActivateView }, titleId: number, playLight: boolean = false) =>
      TitleActivateView.show(titleId, playLight),
  ),
  openToken: plain(
    { bundle: 'token', locale: 'token', theme: 'token', resGroup: 'token' },
    ({ TokenMain2Panel }) => TokenMain2Panel.show(),
  ),
  openSysPreview: plain(
    { bundle: 'systempreview', name: 'systemPreview', locale: 'systemPreview', resGroup: 'systemPreview' },
    ({ SystemPreviewListView }) => {
      // The view comes before the count, so a show that throws leaves no click. openEscort and
      // openDiceDraw keep the same order.
      SystemPreviewListView.show()
      statClick(click.gongnengyulan)
    },
  ),
}

/**
 * Defaults fill in only for undefined: openChat() becomes show('WORLD', {}), while a null would be
 * passed on. Where the build has no friend bundle, bundleLoader tells the player and openFriend
 * rejects before its show function is called.
 */
export const socialOpeners = {
  openChat: plain(
    { bundle: 'chat', locale: 'chat', resGroup: 'chat' },
    (
      { ChatPanel },
      channel: Parameters<Bundles['chat']['ChatPanel']['show']>[0] = 'WORLD',
      options: { talkNow?: boolean; reqFriend?: boolean } = {},
    ) => ChatPanel.show(channel, options),
  ),
  openFriend: plain(
    { bundle: 'friend', locale: 'friend', theme: 'friend', resGroup: 'friend', noRecord },
    ({ FriendPanel }) => FriendPanel.show(),
  ),
  openNewFriend: plain(
    { bundle: 'newfriend', locale: 'newfriend', theme: 'newfriend', resGroup: 'newfriend', noRecord },
    ({ NewFriendMainPanel }, tab?: Parameters<Bundles['newfriend']['NewFriendMainPanel']['show']>[0]) =>
      NewFriendMainPanel.show(tab),
  ),
  openMail: plain(
    { bundle: 'mail', resGroup: 'mail', locale: 'mail', theme: 'letter' },
    ({ MailView }, tab: string = 'mail') => MailView.show(tab),
  ),
  openMyHome: plain({ bundle: 'home', theme: 'home', resGroup: 'home', noRecord }, ({ HomePanel }) =>
    HomePanel.show(),
  ),
  openPartner: plain(
    { bundle: 'partner', theme: 'partner', resGroup: 'partner', noRecord },
    ({ PartnerMainPanel }) => PartnerMainPanel.show(),
  ),
  openFateNpcGet: plain(
    { bundle: 'fateFind', theme: 'fateFind' },
    ({ FateFindNpcView }, npcId: number, callback?: () => void) => {
      const box = screens.openBox(new FateFindNpcView(npcId))
      // The callback waits for the box to close; the opener itself ends as soon as the box is up.
      if (callback) box.exit(inSession(callback))
    },
  ),
}

type Sect = Bundles['group']

/** A page of the sect and what it shows. */
type SectPage =
  | [kind?: '' | 'GroupBrotherChallenge' | 'Quit' | 'Attend']
  | [kind: 'NpcFight', ...Parameters<Sect['GroupNpcFightBox']['show']>]
  | [kind: 'GroupRank', ...Parameters<Sect['GroupRankPanel']['show']>]
  | [kind: 'GroupInfo', ...Parameters<Sect['SelectGroupFightPanel']['enter']>]

/**
 * Arguments such as _ignored and _kind hold their place so that the later ones line up:
 * openGroupWar('detail', 3) calls show(3). groupId likewise comes first in openGroup, though only
 * 'Attend' passes it on.
 */
export const sectOpeners = {
  openGroup: plain(
    { bundle: 'group', locale: 'group' },
    (bundle, groupId: number, ...[kind, what, params, route]: SectPage) => {
      // An empty or missing kind matches no branch: openGroup(5) loads the bundle, shows nothing
      // and ends normally. openGroup(5, 'Attend') reaches GroupAttendConfirm.show(5), and
      // 'GroupRank' hands over the three values after the kind.
      if (kind === 'NpcFight') bundle.GroupNpcFightBox.show(what)
      else if (kind === 'GroupBrotherChallenge') bundle.GroupBrotherChallengePanel.show()
      else if (kind === 'GroupRank') bundle.GroupRankPanel.show(what, params, route)
      else if (kind === 'Quit') bundle.GroupQuitConfirm.show()
      else if (kind === 'GroupInfo') bundle.SelectGroupFightPanel.enter(what)
      else if (kind === 'Attend') bundle.GroupAttendConfirm.show(groupId)
    },
  ),
  openGroupAudience: plain(
    { bundle: 'groupAudience', resGroup: 'groupAudience', noRecord },
    ({ GroupAudienceView }, id: number, _ignored?: unknown) => GroupAudienceView.show(id),
  ),
  openGroupTaskLottery: plain(
    { bundle: 'groupTaskLottery', resGroup: 'groupTaskLottery', locale: 'groupTaskLottery' },
    ({ GroupTaskLottery }) => GroupTaskLottery.show(),
  ),
  openGroupWar: plain(
    { bundle: 'groupWar', locale: 'groupWar', resGroup: 'groupWar' },
    ({ GroupWarNewDetail2View }, _kind: string = 'detail', sect?: number) =>
      GroupWarNewDetail2View.show(sect),
  ),
  openPolice: plain(
    { bundle: 'police', resGroup: 'police', locale: 'police', noRecord },
    ({ show }, direct: boolean = true, tab?: Parameters<Bundles['police']['show']>[1]) => show(direct, tab),
  ),
  openPosition: plain(
    { bundle: 'position', resGroup: 'position', locale: 'position' },
    ({ PositionFullPanel }) => PositionFullPanel.show(),
  ),
}

type Pass = Bundles['crosstoken']['CrossTokenManager']
type GuildWar = Bundles['guildBattle']['GuildBattleManager']

/**
 * In openBloodyBattle a boss id wins: show1 gets it alone, and isAtOnce and callback are dropped;
 * null, undefined or 0 lead to show with both. openCrossToken and openGuildBattle test only for
 * 'begin', so a new mode added to their types would take the jump branch until it gets one of its
 * own.
 */
export const battleOpeners = {
  openBloodyBattle: plain(
    { bundle: 'bloodybattle', theme: 'bloodybattle', resGroup: 'bloodybattle' },
    ({ BloodyBattleMainPanel }, bossId?: number | null, isAtOnce?: boolean, callback?: () => void) =>
      bossId ? BloodyBattleMainPanel.show1(bossId) : BloodyBattleMainPanel.show(isAtOnce, callback),
  ),
  openCrossToken: plain(
    { bundle: 'crosstoken', locale: 'crosstoken', theme: 'crosstoken', resGroup: 'crosstoken' },
    (
      { CrossTokenManager },
      ...[mode, what, done]:
        | [mode: 'begin', ...Parameters<Pass['begin']>]
        | [mode: 'jumpChase', ...Parameters<Pass['jumpChase']>]
    ) => (mode === 'begin' ? CrossTokenManager.begin(what, done) : CrossTokenManager.jumpChase(what)),
  ),
  openEscort: plain(
    { bundle: 'escort', locale: 'escort', resGroup: 'escort', theme: 'escort', noRecord },
    ({ EscortFullPanel }) => {
      EscortFullPanel.show()
      statClick(click.biaoju)
    },
  ),
  openGuildBattle: plain(
    { bundle: 'guildBattle', locale: 'guildBattle', resGroup: 'guildBattle' },
    (
      { GuildBattleManager },
      ...[mode, what]:
        | [mode: 'begin', ...Parameters<GuildWar['begin']>]
        | [mode: 'jump', ...Parameters<GuildWar['enter']>]
    ) => (mode === 'begin' ? GuildBattleManager.begin(what) : GuildBattleManager.enter(what)),
  ),
  openNewTower: plain(
    { bundle: 'newTower', theme: 'newTower', resGroup: 'newTower', noRecord },
    async ({ NewTowerPanel }) => {
      // Awaited, unlike in openEscort, so the click counts only once the panel's show has ended
      // without an error.
      await NewTowerPanel.show()
      statClick(click.dayanta)
    },
  ),
  openVisitCapital: plain(
    { bundle: 'visitCapital', locale: 'visitCapital&guide', theme: 'visitCapital', resGroup: 'visitCapital' },
    (
      { VisitCapitalManager },
      ...[mode, arg]:
        | [mode: 'begin', kind?: 'palace' | 'crossPalace']
        | [mode: 'jump', stage: string | undefined]
    ) => {
      // A jump returns before the count; only 'begin' is reported as a click.
      if (mode === 'jump') return VisitCapitalManager.enter(arg ?? '')
      statClick(click.yetanbianjing)
      return VisitCapitalManager.begin(arg)
    },
  ),
}

/**
 * The kinds that openRank lets through, compared letter for letter. For any other kind newRank is
 * still loaded, but nothing is shown and the opener ends normally. The kind itself is not passed
 * on: the panel gets only the arguments after it.
 */
const rankKinds = new Set(['GroupRank', 'groupPro', 'arena', 'dyTower', 'svFp', 'guild2'])

type EventParts = Bundles['commActPart']

export const rankOpeners = {
  openCommActPart: plain(
    { bundle: 'commActPart', theme: 'commActPart', locale: 'commActPart', noRecord },
    (
      bundle,
      ...[kind, activity, tab]:
        | [kind: 'rank', ...Parameters<EventParts['CommonActivityRankPanel']['show']>]
        | [kind: 'detail', ...Parameters<EventParts['CommonActivityDetailPanel']['show']>]
        | [kind: 'gift', ...Parameters<EventParts['CommonActivityGiftPacksPanel']['show']>]
    ) => {
      // Only the rank panel gets the tab. A value outside the three kinds shows nothing.
      if (kind === 'rank') bundle.CommonActivityRankPanel.show(activity, tab)
      else if (kind === 'detail') bundle.CommonActivityDetailPanel.show(activity)
      else if (kind === 'gift') bundle.CommonActivityGiftPacksPanel.show(activity)
    },
  ),
  /** The arguments: the rank's type, its parameters and its route. */
  openRank: plain(
    { bundle: 'newRank' },
    (
      { NewRankPanel },
      _ignored: unknown,
      kind: string,
      ...args: Parameters<Bundles['newRank']['NewRankPanel']['show']>
    ) => (rankKinds.has(kind) ? NewRankPanel.show(...args) : undefined),
  ),
  openRankActivity: plain(
    { bundle: 'rankActivity', locale: 'activity', resGroup: 'rankAct', theme: 'rushtop', noRecord },
    (
      { NewRankActivityPanel, NewRushTopMainPanel },
      ...[kind, id, toDoubles]:
        | [kind?: 'list' | 'cross']
        | [kind: 'info', ...Parameters<Bundles['rankActivity']['NewRushTopMainPanel']['show']>]
    ) => {
      // Opening one event directly returns here, before the click below is counted.
      if (kind === 'info') return NewRushTopMainPanel.show(id, toDoubles)
      // 'cross' goes through unchanged; 'list' and no kind both become 'normal'.
      NewRankActivityPanel.show(kind === 'cross' ? kind : 'normal')
      return statClick(click.wulinkuishou)
    },
  ),
  openRewardPreview: plain(
    { bundle: 'rewardPreview', locale: 'rewardPreview' },
    ({ RewardPreview2 }, kind: string) => RewardPreview2.show(kind),
  ),
}

/**
 * openLimitActivity tests for one word, 'recharge', which is also its default; every other kind
 * gets the cost panel. A missing tab or choice is passed on as undefined, which leaves the
 * decision to the panel.
 */
export const offerOpeners = {
  openDailyWelfare: plain(
    { bundle: 'dailyWelfare', resGroup: 'dailyWelfare' },
    ({ DailyWelfareMainPanel }, tab?: DailyWelfareType) => {
      // Counted before the panel shows, so a panel that fails still leaves its click, while a
      // bundle that fails to load leaves none.
      statClick(click.chongzhijiangli)
      return DailyWelfareMainPanel.show(tab)
    },
  ),
  openFirstRecharge: plain(
    { bundle: 'firstRecharge', resGroup: 'firstRecharge', locale: 'frecharge', noRecord },
    (
      { FirstRechargePanel },
      choice?: Parameters<Bundles['firstRecharge']['FirstRechargePanel']['show']>[0],
    ) => FirstRechargePanel.show(choice),
  ),
  openFundTip: plain(
    { bundle: 'fund', resGroup: 'fund', locale: 'fund', noRecord },
    ({ FundTipPanel }, kind: FundType) => FundTipPanel.show(kind),
  ),
  openLimitActivity: plain(
    { bundle: 'limitActivity', locale: 'limitActivity' },
    ({ LimitRechargePanel, LimitCostPanel }, kind: string = 'recharge') =>
      (kind === 'recharge' ? LimitRechargePanel : LimitCostPanel).show(),
  ),
  openWelfare: plain(
    { bundle: 'welfare', theme: 'fuli', locale: 'welfare' },
    ({ WelfareMainPanel }, tab?: WelfareType) => {
      spotStat({ type: SpotStatEvent.fuliClick })
      return WelfareMainPanel.show(tab)
    },
  ),
  openXSLUnlock: plain(
    { bundle: 'xslNew' },
    ({ XSLUnlockPanel }, rewards?: Parameters<Bundles['xslNew']['XSLUnlockPanel']['show']>[0]) =>
      XSLUnlockPanel.show(rewards),
  ),
}

/**
 * openAchievement gives Achievement2View to 'achievement' alone; 'dailyTask', 'weekTask' and no
 * tab go to the main view, which receives them. openEquipTreasure declares its cached draw info
 * invalid on each call, while openLottery sets no such rule. openSettle takes any kind but
 * 'change' as the reward.
 */
export const eventOpeners = {
  openAchievement: plain(
    {
      bundle: 'achievement',
      locale: 'achievement',
      resGroup: 'achievement',
      theme: 'achievement',
      noRecord,
    },
    ({ Achievement2View, AchievementMainView }, tab?: 'achievement' | 'dailyTask' | 'weekTask') =>
      tab === 'achievement' ? Achievement2View.show() : AchievementMainView.show(tab),
  ),
  openDiceDraw: plain({ bundle: 'diceDraw', theme: 'fuli', resGroup: 'dice' }, ({ DiceDrawMainPanel }) => {
    DiceDrawMainPanel.show()
    statClick(click.tinayunmingzhu)
  }),
  openDxzl: plain({ bundle: 'dxzl' }, ({ SevenDayTaskAgainView }) => SevenDayTaskAgainView.show()),
  openEquipTreasure: plain(
    {
      bundle: 'equipTreasure',
      resGroup: 'equipTreasure',
      locale: 'treasure',
      getInfo: { route: 'e.i', cache: 'Equip.getDrawInfo', invalid: () => true },
    },
    ({ EquipTreasurePanel }) => EquipTreasurePanel.show(),
  ),
  openLottery: plain(
    {
      bundle: 'lottery',
      resGroup: 'lottery',
      getInfo: { route: 'cdn.d', cache: 'Card.getDrawInfo' },
      noRecord,
    },
    ({ LotteryPanel }, sect: number) => screens.openBox(new LotteryPanel(sect)),
  ),
  openSettle: plain(
    { bundle: 'settle', locale: 'settle', resGroup: 'settle' },
    (
      { SettleChangeView, SettleRewardView },
      ...[kind, group]: [kind: 'change', group: number] | [kind: 'reward']
    ) => (kind === 'change' ? SettleChangeView.show(group) : SettleRewardView.show()),
  ),
  openSevenDayTask: plain({ bundle: 'sevendaytask' }, ({ SevenDayTaskView }) => SevenDayTaskView.show()),
  openTreasure: plain(
    { bundle: 'firstRecharge', name: 'treasure', locale: 'treasure', noRecord },
    ({ TreasureBox }) => {
      // This box lives in the firstRecharge bundle, loaded here under the name treasure and with
      // another locale, so a change to that bundle touches openFirstRecharge too.
      statClick(click.xunbao)
      return TreasureBox.show()
    },
  ),
}

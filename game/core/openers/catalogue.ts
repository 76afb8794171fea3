import type { FundType } from '../../shared/offers/funds'
import { ModuleClickEvent as click, SpotStatEvent } from '../report/statEvents'
import { spotStat, statClick } from '../report/statReport'
import { inSession } from '../session/onSessionEnd'
import { screens } from '../session/screens'
import { type Feature, openFeature } from './bundles'
import type { Exports } from './openerPorts'
import { ArmTabType, type DailyWelfareType, EquipOpenType, type WelfareType } from './viewTypes'

type Opener<Args extends unknown[]> = (...args: Args) => Promise<void>

/** An opener that only loads the feature and then shows one of its views. What fails in showing it fails the opener. */
function plain<Args extends unknown[]>(
  feature: Feature,
  show: (bundle: Exports, ...args: Args) => unknown,
): Opener<Args> {
  return async (...args) => {
    await show(await openFeature(feature), ...args)
  }
}

/** Views that release their pictures when they close are loaded anew each time, and the player sees that. */
const noRecord = true

type Arm = typeof import('../../features/arm')

export const growthOpeners = {
  openArm: plain(
    { bundle: 'arm', locale: 'arm', theme: 'arm', resGroup: 'arm', noRecord },
    (
      { ArmMainPanel, ArmBookDetailPanel, ArmBookGuidePanel }: Arm,
      ...[kind, what, source]:
        | [kind?: 'main', tab?: ArmTabType]
        | [kind: 'detail', ...treasure: Partial<Parameters<Arm['ArmBookDetailPanel']['show']>>]
        | [kind: 'guide', taskId?: number]
    ) => {
      if (kind !== 'detail' && kind !== 'guide') return ArmMainPanel.show(what || ArmTabType.ARM)
      if (what === undefined) return console.error(`arm book ${kind} not open, id null`)
      return kind === 'detail' ? ArmBookDetailPanel.show(what, source) : ArmBookGuidePanel.show(what)
    },
  ),
  openEquip: plain(
    { bundle: 'role', name: 'equip', theme: 'equip', resGroup: 'equip', noRecord },
    (
      bundle: typeof import('../../features/role'),
      ...[kind, place, grid]:
        | [kind?: EquipOpenType.main, tab?: number]
        | [kind: EquipOpenType.break | EquipOpenType.gemExchange | EquipOpenType.equipExchange]
        | [kind: EquipOpenType.change, position: number]
        | [kind: EquipOpenType.gemchange, position: number, grid: number]
    ) => {
      if (kind === EquipOpenType.break) bundle.EquipBreakPanel.show()
      else if (kind === EquipOpenType.gemExchange) bundle.EquipGemExchangeView.show()
      else if (kind === EquipOpenType.change) bundle.EquipChangeView.show(place)
      else if (kind === EquipOpenType.gemchange) bundle.EquipGemChangeView.show(place, grid)
      else if (kind === EquipOpenType.equipExchange) bundle.EquipExchangeView.show()
      else bundle.EquipPanel.show(place || 1)
    },
  ),
  openTeach: plain(
    { bundle: 'teach', locale: 'teach', resGroup: 'teach' },
    ({ TeachMainPanel }: typeof import('../../features/teach')) => TeachMainPanel.show(),
  ),
  openTitle: plain({ bundle: 'title' }, ({ TitleView1 }: typeof import('../../features/title')) =>
    TitleView1.show(),
  ),
  openTitleUnlock: plain(
    { bundle: 'title', resGroup: 'titleUnlock', noRecord },
    (
      { TitleActivateView }: typeof import('../../features/title'),
      titleId: number,
      playLight: boolean = false,
    ) => TitleActivateView.show(titleId, playLight),
  ),
  openToken: plain(
    { bundle: 'token', locale: 'token', theme: 'token', resGroup: 'token' },
    ({ TokenMain2Panel }: typeof import('../../features/token')) => TokenMain2Panel.show(),
  ),
  openSysPreview: plain(
    { bundle: 'systempreview', name: 'systemPreview', locale: 'systemPreview', resGroup: 'systemPreview' },
    ({ SystemPreviewListView }) => {
      SystemPreviewListView.show()
      statClick(click.gongnengyulan)
    },
  ),
}

export const socialOpeners = {
  openChat: plain(
    { bundle: 'chat', locale: 'chat', resGroup: 'chat' },
    (
      { ChatPanel }: typeof import('../../features/chat'),
      channel: Parameters<typeof ChatPanel.show>[0] = 'WORLD',
      options: { talkNow?: boolean; reqFriend?: boolean } = {},
    ) => ChatPanel.show(channel, options),
  ),
  openFriend: plain(
    { bundle: 'friend', locale: 'friend', theme: 'friend', resGroup: 'friend', noRecord },
    ({ FriendPanel }) => FriendPanel.show(),
  ),
  openNewFriend: plain(
    { bundle: 'newfriend', locale: 'newfriend', theme: 'newfriend', resGroup: 'newfriend', noRecord },
    (
      { NewFriendMainPanel }: typeof import('../../features/newfriend'),
      tab?: Parameters<typeof NewFriendMainPanel.show>[0],
    ) => NewFriendMainPanel.show(tab),
  ),
  openMail: plain(
    { bundle: 'mail', resGroup: 'mail', locale: 'mail', theme: 'letter' },
    ({ MailView }: typeof import('../../features/mail'), tab: string = 'mail') => MailView.show(tab),
  ),
  openMyHome: plain(
    { bundle: 'home', theme: 'home', resGroup: 'home', noRecord },
    ({ HomePanel }: typeof import('../../features/home')) => HomePanel.show(),
  ),
  openPartner: plain(
    { bundle: 'partner', theme: 'partner', resGroup: 'partner', noRecord },
    ({ PartnerMainPanel }: typeof import('../../features/partner')) => PartnerMainPanel.show(),
  ),
  openFateNpcGet: plain(
    { bundle: 'fateFind', theme: 'fateFind' },
    ({ FateFindNpcView }: typeof import('../../features/fateFind'), npcId: number, callback?: () => void) => {
      const box = screens.openBox(new FateFindNpcView(npcId))
      if (callback) box.exit(inSession(callback))
    },
  ),
}

type Police = typeof import('../../features/police')

export const sectOpeners = {
  openGroup: plain(
    { bundle: 'group', locale: 'group' },
    (bundle, groupId: number, kind: string = '', ...args: unknown[]) => {
      if (kind === 'NpcFight') bundle.GroupNpcFightBox.show(args[0])
      else if (kind === 'GroupBrotherChallenge') bundle.GroupBrotherChallengePanel.show()
      else if (kind === 'GroupRank') bundle.GroupRankPanel.show(...args)
      else if (kind === 'Quit') bundle.GroupQuitConfirm.show(...args)
      else if (kind === 'GroupInfo') bundle.SelectGroupFightPanel.enter(...args)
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
    ({ GroupWarNewDetail2View }, _kind = 'detail', ...args: unknown[]) =>
      GroupWarNewDetail2View.show(args[0]),
  ),
  openPolice: plain(
    { bundle: 'police', resGroup: 'police', locale: 'police', noRecord },
    ({ show }: Police, direct: boolean = true, tab?: Parameters<Police['show']>[1]) => show(direct, tab),
  ),
  openPosition: plain(
    { bundle: 'position', resGroup: 'position', locale: 'position' },
    ({ PositionFullPanel }: typeof import('../../features/position')) => PositionFullPanel.show(),
  ),
}

export const battleOpeners = {
  openBloodyBattle: plain(
    { bundle: 'bloodybattle', theme: 'bloodybattle', resGroup: 'bloodybattle' },
    ({ BloodyBattleMainPanel }, bossId?: unknown, model?: unknown, callback?: unknown) =>
      bossId ? BloodyBattleMainPanel.show1(bossId) : BloodyBattleMainPanel.show(model, callback),
  ),
  openCrossToken: plain(
    { bundle: 'crosstoken', locale: 'crosstoken', theme: 'crosstoken', resGroup: 'crosstoken' },
    ({ CrossTokenManager }, mode: 'begin' | 'jumpChase', a?: unknown, b?: unknown) =>
      mode === 'begin' ? CrossTokenManager.begin(a, b) : CrossTokenManager.jumpChase(a),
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
    ({ GuildBattleManager }, mode: 'begin' | 'jump', arg?: unknown) =>
      mode === 'begin' ? GuildBattleManager.begin(arg) : GuildBattleManager.enter(arg),
  ),
  openNewTower: plain(
    { bundle: 'newTower', theme: 'newTower', resGroup: 'newTower', noRecord },
    async ({ NewTowerPanel }: typeof import('../../features/newTower')) => {
      await NewTowerPanel.show()
      statClick(click.dayanta)
    },
  ),
  openVisitCapital: plain(
    { bundle: 'visitCapital', locale: 'visitCapital&guide', theme: 'visitCapital', resGroup: 'visitCapital' },
    (
      { VisitCapitalManager }: typeof import('../../features/visitCapital'),
      ...[mode, arg]:
        | [mode: 'begin', kind?: 'palace' | 'crossPalace']
        | [mode: 'jump', stage: string | undefined]
    ) => {
      if (mode === 'jump') return VisitCapitalManager.enter(arg ?? '')
      statClick(click.yetanbianjing)
      return VisitCapitalManager.begin(arg)
    },
  ),
}

const rankKinds = new Set(['GroupRank', 'groupPro', 'arena', 'dyTower', 'svFp', 'guild2'])

export const rankOpeners = {
  openCommActPart: plain(
    { bundle: 'commActPart', theme: 'commActPart', locale: 'commActPart', noRecord },
    (bundle, kind: 'rank' | 'detail' | 'gift', ...args: unknown[]) => {
      if (kind === 'rank') bundle.CommonActivityRankPanel.show(args[0], args[1])
      else if (kind === 'detail') bundle.CommonActivityDetailPanel.show(args[0])
      else if (kind === 'gift') bundle.CommonActivityGiftPacksPanel.show(args[0])
    },
  ),
  /** The arguments: the rank's type, its parameters and its route. */
  openRank: plain(
    { bundle: 'newRank' },
    (
      { NewRankPanel }: typeof import('../../features/newRank'),
      _ignored: unknown,
      kind: string,
      ...args: Parameters<(typeof NewRankPanel)['show']>
    ) => (rankKinds.has(kind) ? NewRankPanel.show(...args) : undefined),
  ),
  openRankActivity: plain(
    { bundle: 'rankActivity', locale: 'activity', resGroup: 'rankAct', theme: 'rushtop', noRecord },
    ({ NewRankActivityPanel, NewRushTopMainPanel }, kind: string = 'list', a?: unknown, b?: unknown) => {
      if (kind !== 'list' && kind !== 'cross') return NewRushTopMainPanel.show(a, b)
      NewRankActivityPanel.show(kind === 'list' ? 'normal' : 'cross')
      return statClick(click.wulinkuishou)
    },
  ),
  openRewardPreview: plain(
    { bundle: 'rewardPreview', locale: 'rewardPreview' },
    ({ RewardPreview2 }: typeof import('../../features/rewardPreview'), kind: string) =>
      RewardPreview2.show(kind),
  ),
}

export const offerOpeners = {
  openDailyWelfare: plain(
    { bundle: 'dailyWelfare', resGroup: 'dailyWelfare' },
    ({ DailyWelfareMainPanel }: typeof import('../../features/dailyWelfare'), tab?: DailyWelfareType) => {
      statClick(click.chongzhijiangli)
      return DailyWelfareMainPanel.show(tab)
    },
  ),
  openFirstRecharge: plain(
    { bundle: 'firstRecharge', resGroup: 'firstRecharge', locale: 'frecharge', noRecord },
    (
      { FirstRechargePanel }: typeof import('../../features/firstRecharge'),
      choice?: Parameters<typeof FirstRechargePanel.show>[0],
    ) => FirstRechargePanel.show(choice),
  ),
  openFundTip: plain(
    { bundle: 'fund', resGroup: 'fund', locale: 'fund', noRecord },
    ({ FundTipPanel }: typeof import('../../features/fund'), kind: FundType) => FundTipPanel.show(kind),
  ),
  openLimitActivity: plain(
    { bundle: 'limitActivity', locale: 'limitActivity' },
    (
      { LimitRechargePanel, LimitCostPanel }: typeof import('../../features/limitActivity'),
      kind: string = 'recharge',
    ) => (kind === 'recharge' ? LimitRechargePanel : LimitCostPanel).show(),
  ),
  openWelfare: plain(
    { bundle: 'welfare', theme: 'fuli', locale: 'welfare' },
    ({ WelfareMainPanel }: typeof import('../../features/welfare'), tab?: WelfareType) => {
      spotStat({ type: SpotStatEvent.fuliClick })
      return WelfareMainPanel.show(tab)
    },
  ),
  openXSLUnlock: plain(
    { bundle: 'xslNew' },
    (
      { XSLUnlockPanel }: typeof import('../../features/xslNew'),
      rewards: Parameters<typeof XSLUnlockPanel.show>[0],
    ) => XSLUnlockPanel.show(rewards),
  ),
}

export const eventOpeners = {
  openAchievement: plain(
    {
      bundle: 'achievement',
      locale: 'achievement',
      resGroup: 'achievement',
      theme: 'achievement',
      noRecord,
    },
    (
      { Achievement2View, AchievementMainView }: typeof import('../../features/achievement'),
      tab?: 'achievement' | 'dailyTask' | 'weekTask',
    ) => (tab === 'achievement' ? Achievement2View.show() : AchievementMainView.show(tab)),
  ),
  openDiceDraw: plain({ bundle: 'diceDraw', theme: 'fuli', resGroup: 'dice' }, ({ DiceDrawMainPanel }) => {
    DiceDrawMainPanel.show()
    statClick(click.tinayunmingzhu)
  }),
  openDxzl: plain({ bundle: 'dxzl' }, ({ SevenDayTaskAgainView }: typeof import('../../features/dxzl')) =>
    SevenDayTaskAgainView.show(),
  ),
  openEquipTreasure: plain(
    {
      bundle: 'equipTreasure',
      resGroup: 'equipTreasure',
      locale: 'treasure',
      getInfo: { route: 'e.i', cache: 'Equip.getDrawInfo', invalid: () => true },
    },
    ({ EquipTreasurePanel }: typeof import('../../features/equipTreasure')) => EquipTreasurePanel.show(),
  ),
  openLottery: plain(
    {
      bundle: 'lottery',
      resGroup: 'lottery',
      getInfo: { route: 'cdn.d', cache: 'Card.getDrawInfo' },
      noRecord,
    },
    ({ LotteryPanel }: typeof import('../../features/lottery'), sect: number) =>
      screens.openBox(new LotteryPanel(sect)),
  ),
  openSettle: plain(
    { bundle: 'settle', locale: 'settle', resGroup: 'settle' },
    (
      { SettleChangeView, SettleRewardView }: typeof import('../../features/settle'),
      ...[kind, group]: [kind: 'change', group: number] | [kind: 'reward']
    ) => (kind === 'change' ? SettleChangeView.show(group) : SettleRewardView.show()),
  ),
  openSevenDayTask: plain(
    { bundle: 'sevendaytask' },
    ({ SevenDayTaskView }: typeof import('../../features/sevendaytask')) => SevenDayTaskView.show(),
  ),
  openTreasure: plain(
    { bundle: 'firstRecharge', name: 'treasure', locale: 'treasure', noRecord },
    ({ TreasureBox }: typeof import('../../features/firstRecharge')) => {
      statClick(click.xunbao)
      return TreasureBox.show()
    },
  ),
}

/*
 * Maps names to functions that each open one box, panel or overlay with ready-made data, so that a
 * caller can show them without playing up to the moment they appear. Everything an entry needs,
 * such as fights, shop rows, the player's gear or the server clock, is made or read when it is
 * called, not when the module loads. The entries work directly on the imported UI and display, so
 * they must run on the same module instances as the running game; a second copy would have its own
 * state.
 */
import { getConfig } from '../../framework/data/tables'
import { display } from '../../framework/runtime/display'
import { UI } from '../../framework/ui/ui'
import { ArmSceneChangeSkin } from '../../game/battle/change/armSceneChange'
import { PanelPatternSetSkin } from '../../game/battle/list/patternSet'
import { openBossChest } from '../../game/battle/overlays/bossChest'
import { openRescue } from '../../game/battle/overlays/rescueView'
import { FightReplayPanel } from '../../game/battle/replay/fightReplayPanel'
import { FightResultEmptyPanel, FightResultPanel } from '../../game/battle/results/fightResultPanel'
import { PvpLosePanel } from '../../game/battle/results/pvpLosePanel'
import { NoticeAllServerView } from '../../game/boot/notices/noticeAllServerView'
import { NoticeView } from '../../game/boot/notices/noticeView'
import { OpenModule } from '../../game/core/openers/openModule'
import { getUserField } from '../../game/core/player/userField'
import { serverNow } from '../../game/core/time/serverClock'
import { GuideClick1View } from '../../game/features/guide/overlay/guideClick1View'
import { NameBox } from '../../game/features/guide/small/nameBox'
import { SceneCurtainView } from '../../game/features/guide/small/sceneCurtainView'
import { CommunityChooseBox } from '../../game/home/bars/communityChooseBox'
import { LoopActivityPanel } from '../../game/home/bars/loopActivityPanel'
import { MainTaskDetailView, TaskDetailView } from '../../game/home/quests/taskDetailViews'
import { CallBox } from '../../game/home/reminders/callBox'
import { InviteBox } from '../../game/home/reminders/inviteBox'
import { ReviveRemindBox } from '../../game/home/reminders/reviveRemindBox'
import { EquipSlot } from '../../game/models/role/equipSlot'
import { tableRows } from '../../game/models/tableRows'
import { FightType } from '../../game/shared/fight'
import { FunKey } from '../../game/shared/funKey'
import { PropId } from '../../game/shared/propIds'
import type { ShopRow } from '../../game/shared/shops'
import { BossReminderBox } from '../../game/ui/bosses/bossReminderBox'
import { GuildBossAwardBox } from '../../game/ui/bosses/guildBossAwardBox'
import { ArmAchievementPanel } from '../../game/ui/details/armAchievementPanel'
import { ArmSkinTipView } from '../../game/ui/details/armSkinTipView'
import { EquipDetailPanel } from '../../game/ui/details/equipDetailPanel'
import { FashionTipView } from '../../game/ui/details/fashionTipView'
import { GemDetailPanel } from '../../game/ui/details/gemDetailPanel'
import { MijiTipView } from '../../game/ui/details/mijiTipView'
import { MissionAniView } from '../../game/ui/details/missionAniView'
import { RelationshipCardBox } from '../../game/ui/details/relationshipCardBox'
import { TitleRushTopBox } from '../../game/ui/details/titleRushTopBox'
import { KillRecordBox } from '../../game/ui/feuds/killRecordBox'
import { KillValueReduceBox } from '../../game/ui/feuds/killValueReduceBox'
import { GradeUpProgressBox } from '../../game/ui/growth/gradeUpProgressBox'
import { GuideTalkView } from '../../game/ui/guideTalk/guideTalkView'
import { FunUnlockPanel } from '../../game/ui/notice/funUnlockPanel'
import { LevelUpPanel } from '../../game/ui/notice/levelUpPanel'
import { RedNamePanel } from '../../game/ui/notice/redNamePanel'
import { AddFriendBox } from '../../game/ui/people/addFriendBox'
import { CommonLookBox } from '../../game/ui/people/lookBox'
import { RushTopRankView } from '../../game/ui/rankBar/rushTopRankView'
import { CommonRewardPanel } from '../../game/ui/rewards/commonRewardPanel'
import { IdleRewardPanel } from '../../game/ui/rewards/idleRewardPanel'
import { CashExchangeBox } from '../../game/ui/shop/cashExchangeBox'
import { CommonBuyBox } from '../../game/ui/shop/commonBuyBox'
import { CommonBuyCountPanel } from '../../game/ui/shop/commonBuyCountPanel'
import { EquipShopBuyBox } from '../../game/ui/shop/equipShopBuyBox'
import { ShopBuyBox } from '../../game/ui/shop/shopBuyBox'
import { ShopItem } from '../../game/ui/shop/shopItem'
import { ShopMainPanel } from '../../game/ui/shop/shopMainPanel'
import { StaminaExchangeBox } from '../../game/ui/shop/staminaExchangeBox'
import { TicketBuyBox } from '../../game/ui/shop/ticketBuyBox'
import { closeTalk } from '../../game/ui/talk/talkPanel'
import { HelpBox } from '../../game/ui/views/helpBox'
import { KillConfirmBox } from '../../game/ui/views/killConfirmBox'
import { BossViolentTip } from '../../game/world/boxes/bossViolentTip'
import { FriendInvitePanel } from '../../game/world/boxes/friendInvitePanel'
import { MapInfoPanel } from '../../game/world/boxes/mapInfoPanel'
import { PkWarningBox } from '../../game/world/boxes/pkWarningBox'
import { cityDelegate } from '../../game/world/delegates/cityDelegate'
import { DuiZhangView } from '../../game/world/entrance/duiZhangView'
import { TimedEventList } from '../../game/world/events/timedEventList'
import { MapTabView } from '../../game/world/maps/mapTabView'
import { BossReviveRemindPanel } from '../../game/world/reminders/bossReviveRemindPanel'
import { talkToNpc } from '../../game/world/talk/talkToNpc'
import { competition, rewards, somebody } from './shown'

/** A recorded fight of one blow each. */
function duel() {
  // A blow names striker and target by id, and both must be found among the fighters in ps. The
  // hit is 120 in both blows; only the ids and hp differ.
  const blow = (fId: number, tId: number, hp: number) => ({ t: 1, fId, tId, hp, ht: 120 })
  // Both fighters are copies of the same player. The id, uId and hp fields come after the spread,
  // so that they replace what somebody brings along; otherwise the two would share one id and the
  // blows could not tell them apart.
  const ps = [somebody.uId!, 7].map((id) => ({ ...somebody, id, uId: id, hp: 900, maxHp: 900 }))
  // The logs are a list of rounds, each itself a list of blows. Here the first round holds one
  // blow from the player to 7 with hp 780, the second one blow back from 7 with hp 840.
  return { fightResult: { ps, ms: [], logs: [[blow(ps[0]!.id, 7, 780)], [blow(7, ps[0]!.id, 840)]] } }
}

/**
 * The item takes a function that yields its row, not the row itself. Only the item differs between
 * uses: goods(175) gives a row with id 1, itemId 175, cost 20 and dl 5.
 */
const goods = (itemId: number) => new ShopItem('normal', (): ShopRow => ({ id: 1, itemId, cost: 20, dl: 5 }))

/** Runs in the page of the game: boxes that belong to no feature, or come by themselves. */
export const boxes: Record<string, () => unknown> = {
  // Entries open in one of two ways: a fresh instance goes to UI.openBox, with any data for it as
  // further arguments, or the class opens itself through its static method. What comes back
  // differs too, so a caller may get a promise, a value or nothing.
  AddFriendBox: () => UI.openBox(new AddFriendBox()),
  ArmAchievementPanel: () => ArmAchievementPanel.show(),
  ArmSceneChangeSkin: () => ArmSceneChangeSkin.show(),
  ArmSkinTipView: () => ArmSkinTipView.show(80111, true, 50),
  BossChest: () => openBossChest(rewards),
  BossReminderBox: () => BossReminderBox.show('practice'),
  BossReviveRemindPanel: () => BossReviveRemindPanel.show('main'),
  BossViolentTip: () => UI.openBox(new BossViolentTip()),
  CashExchangeBox: () => UI.openBox(new CashExchangeBox()),
  CommonBuyCountPanel: () => CommonBuyCountPanel.show({ type: 'power' }),
  // The stage is read only on the call, when the game already has to be running; the exclamation
  // mark silences the compiler and checks nothing.
  CommonLookBox: () => CommonLookBox.show({ uId: 1 }, 'look', display.stage!),
  CommonBuyBox: () => CommonBuyBox.show(PropId.armSkin1),
  CommonRewardPanel: () => CommonRewardPanel.show(rewards),
  CommunityChooseBox: () => UI.openBox(new CommunityChooseBox()),
  DuiZhangView: () => DuiZhangView.show(),
  // Needs a player who wears something in slot 1. With an empty slot the assertion doesn't help,
  // and the panel would be given no item.
  EquipDetailPanel: () => EquipDetailPanel.show(EquipSlot.get(1).propModel!),
  EquipShopBuyBox: () => UI.openBox(new EquipShopBuyBox(), goods(20114)),
  FashionTipView: () => FashionTipView.show(250001),
  // The same class as FightResultPanel below, but opened without any result data, while the other
  // gets rewards in awds. Keys are therefore labels and need not match a class name.
  FightLostPanel: () => UI.openBox(new FightResultPanel()),
  // The void drops whatever show returns, so a caller that awaits this entry goes on at once
  // instead of waiting for the replay. The empty function fills the callback argument.
  FightReplayPanel: () => void FightReplayPanel.show(FightType.arena, duel(), () => {}),
  FightResultEmptyPanel: () => UI.openBox(new FightResultEmptyPanel()),
  FightResultPanel: () => UI.openBox(new FightResultPanel(), { awds: rewards }),
  FriendInvitePanel: () => FriendInvitePanel.show('cook', getUserField('guildId')),
  FunUnlockPanel: () => UI.openBox(new FunUnlockPanel(), FunKey.guild),
  // The numbers in the options repeat those of the lookup, slot 1 and grid 1; change them
  // together, or the panel is told of another place than the one its gem came from.
  GemDetailPanel: () => GemDetailPanel.show(EquipSlot.get(1).getGem(1), { operable: true, pos: 1, grid: 1 }),
  // Shows a step half done, with 3 of the 6 needed. The row of equip_master is looked up on
  // opening, so the tables must be loaded by then.
  GradeUpProgressBox: () =>
    UI.openBox(new GradeUpProgressBox(), 'equip', {
      need: 6,
      has: 3,
      pre: 0,
      c: tableRows.row('equip_master', 2),
    }),
  // This box takes its data through the constructor, so nothing follows it in the call to openBox.
  GuildBossAwardBox: () =>
    UI.openBox(new GuildBossAwardBox({ bossId: 137, time: 0, first: '沈青', po: [], pa: rewards }, '石佛')),
  // The view is added first and told what to point at afterwards, through the instance that
  // addTooltip hands back. The braces keep the entry from returning anything.
  GuideClick1View: () => {
    const view = UI.addTooltip(new GuideClick1View({ opacity: 0.4, force: false }))
    view.show('btn_shop', '')
  },
  GuideTalkView: () => UI.openBox(new GuideTalkView(), ['保重。', '不送。']),
  HelpBox: () => HelpBox.show('角色'),
  IdleRewardPanel: () => IdleRewardPanel.show(rewards, 27_184, [{ propId: 105, num: 12 }]),
  InviteBox: () => UI.openBox(new InviteBox(), { scene: 'main_301', name: '沈青' }),
  // As with the replay, the result is dropped: a caller that awaited an answer here would depend
  // on somebody giving it.
  KillConfirmBox: () => void KillConfirmBox.ask('main_301', '沈青'),
  KillRecordBox: () => KillRecordBox.show(),
  // The police view has to be open before the box is laid over it, hence the await. If opening it
  // fails, the entry rejects and no box appears.
  KillValueReduceBox: async () => {
    await OpenModule.openPolice()
    UI.openBox(new KillValueReduceBox('police'))
  },
  LevelUpPanel: () => UI.openBox(new LevelUpPanel(), 89, 90),
  LoopActivityPanel: () => LoopActivityPanel.show('sv'),
  MainTaskDetailView: () => MainTaskDetailView.show(),
  MapInfoPanel: () => MapInfoPanel.show(getConfig('mission_region_json', 3)!),
  MapTabView: () => MapTabView.show(),
  MijiTipView: () => MijiTipView.show(1510612),
  MissionAniView: () => MissionAniView.play('mission_map_4_2_ske_json'),
  NameBox: () => UI.openBox(new NameBox()),
  NoticeAllServerView: () => NoticeAllServerView.show(true),
  NoticeView: () => NoticeView.show(true),
  // The scene name, the fight type and the delegate all speak of the city; to try another scene,
  // replace the three together.
  PanelPatternSetSkin: () => PanelPatternSetSkin.show('city', FightType.city, cityDelegate),
  PkWarningBox: () => UI.openBox(new PkWarningBox()),
  // Arguments go by position, so their order matters: first the fight with its two ids and
  // rewards, later the same player twice, with false and null between, and the type of fight last.
  PvpLosePanel: () =>
    UI.openBox(
      new PvpLosePanel(),
      { t: 1, fId: 1, tId: 7, pushTime: 0, awds: rewards },
      somebody,
      false,
      null,
      somebody,
      FightType.worldboss,
    ),
  RedNamePanel: () => UI.openBox(new RedNamePanel()),
  RelationshipCardBox: () => RelationshipCardBox.show({ propId: 508 }),
  RescueView: () => openRescue(() => {}),
  // Opened through CallBox instead of UI.openBox. The time is reckoned from the server clock on
  // each call, so it still lies ahead however long the page has been open: at 1000 it would be
  // 1020.
  ReviveRemindBox: () =>
    CallBox.openOverGuides(new ReviveRemindBox(), {
      type: 'main',
      cId: 301,
      bId: 137,
      nextTime: serverNow() + 20,
    }),
  // The guild comes from the player as he is at the moment of the call, as it does for
  // FriendInvitePanel, so what these two are given depends on who is logged in.
  RushTopRankView: () => RushTopRankView.show(competition().id, getUserField('guildId')),
  SceneCurtainView: () => SceneCurtainView.show(),
  ShopBuyBox: () => UI.openBox(new ShopBuyBox(), goods(175)),
  ShopMainPanel: () => ShopMainPanel.show(),
  StaminaExchangeBox: () => UI.openBox(new StaminaExchangeBox()),
  // Takes the whole row of the NPC from the table, not just its number. The callback closes the
  // talk, so that it doesn't stay open once talkToNpc reports back.
  TalkPanel: () => talkToNpc({ info: getConfig('npc_json', 12), talk: '保重。', callBk: () => closeTalk() }),
  TaskDetailView: () => TaskDetailView.show(),
  TicketBuyBox: () => TicketBuyBox.show(903),
  TimedEventList: () => TimedEventList.show(),
  TitleRushTopBox: () => TitleRushTopBox.show(),
}

/*
 * Holds two tables of functions for the game's page: one leads to places and features through the
 * router and the openers, the other opens single views with fixed or looked-up data. Loading the
 * module opens nothing, but the constants between the tables are built then, and one of them
 * copies the player's cached record. What depends on tables, bosses, the guild or worn equipment
 * is looked up by small functions at the moment an entry runs. The entries take no arguments, so a
 * name is enough to run one, and they pass on what the opening call returns, so a caller can wait
 * for it.
 */
import { getCache } from '../../framework/data/cache'
import { getConfig } from '../../framework/data/tables'
import { display } from '../../framework/runtime/display'
import { singleton } from '../../framework/runtime/singleton'
import { UI } from '../../framework/ui/ui'
import { OpenModule } from '../../game/core/openers/openModule'
import { getUserField } from '../../game/core/player/userField'
import { AchievementDetailView } from '../../game/features/achievement/achievementDetailView'
import { ArenaResultBox } from '../../game/features/arena/fight/arenaResultBox'
import { ArenaChallengeConfirmBox } from '../../game/features/arena/search/arenaChallenge'
import { ArenaReadyView, type Match } from '../../game/features/arena/search/arenaReadyView'
import { ArenaSearchView } from '../../game/features/arena/search/arenaSearchView'
import { ArmBookDetailPanel } from '../../game/features/arm/detail/armBookDetailPanel'
import { ArmBookGuidePanel } from '../../game/features/arm/guide/armBookGuidePanel'
import { ArmSkinDetailBox } from '../../game/features/arm/skins/armSkinDetailBox'
import { ArmSkinDurabilityBox } from '../../game/features/arm/skins/armSkinDurabilityBox'
import { BagGetWayBox } from '../../game/features/bag/getWays/bagGetWayBox'
import { DropListBox } from '../../game/features/bag/getWays/dropListBox'
import { GiftToNpcView } from '../../game/features/bag/gifts/giftToNpcView'
import { BagChooseBox } from '../../game/features/bag/item/bagChooseBox'
import { BagDetailBox } from '../../game/features/bag/item/bagDetailBox'
import { SynthesisDetailBox } from '../../game/features/bag/synthesis/synthesisDetailBox'
import { PracticeBossInfoBox } from '../../game/features/bloodybattle/practiceBossInfoBox'
import { CommonActivityGiftPacksPanel } from '../../game/features/commActPart/gifts/commonActivityGiftPacksPanel'
import { CommonActivityRankPanel } from '../../game/features/commActPart/rank/commonActivityRankPanel'
import { BanquetSituationView } from '../../game/features/cook/hall/banquetSituationView'
import { GoBanquetPanel } from '../../game/features/cook/hall/goBanquetPanel'
import { CookFinishView } from '../../game/features/cook/kitchen/cookFinishView'
import { CookingSpeedUpPanel } from '../../game/features/cook/kitchen/cookingSpeedUpPanel'
import { EatenRecord } from '../../game/features/cook/records/eatenRecord'
import { CrossTokenBossInfoBox } from '../../game/features/crosstoken/crossTokenBossInfoBox'
import { GuildBossAwardListBox } from '../../game/features/dailyboss/guild/guildBossAwardListBox'
import { GuildBossInfoBox } from '../../game/features/dailyboss/guild/guildBossInfoBox'
import { GuildBossMainPanel } from '../../game/features/dailyboss/guild/guildBossMainPanel'
import { DailyBossInfoPanel } from '../../game/features/dailyboss/info/dailyBossInfoPanel'
import { DailyBossMain } from '../../game/features/dailyboss/panel/dailyBossMain'
import { DiceDrawSpecialPanel } from '../../game/features/diceDraw/diceDrawSpecialPanel'
import { FateFindEventBox } from '../../game/features/fateFind/gains/fateFindEventBox'
import { FateFindResultBox } from '../../game/features/fateFind/gains/fateFindResultBox'
import { FateFindBuildingBox } from '../../game/features/fateFind/town/fateFindBuildingBox'
import { TreasureRewardPanel } from '../../game/features/firstRecharge/treasure/treasureRewardPanel'
import { GroupBrotherResultBox } from '../../game/features/group/bouts/groupBrotherResultBox'
import { GroupNpcFightBox } from '../../game/features/group/bouts/groupNpcFightBox'
import { GroupAttendConfirm } from '../../game/features/group/membership/groupAttendConfirm'
import { GroupRankPanel } from '../../game/features/group/ranks/groupRankPanel'
import { NameBox } from '../../game/features/guide/small/nameBox'
import { GuildBattleResultBox } from '../../game/features/guildBattle/result/guildBattleResultBox'
import { HeroLandBossInfoBox } from '../../game/features/heroLand/heroLandBossInfoBox'
import { HeroLandBoxRewardPanel } from '../../game/features/heroLand/heroLandBoxRewardPanel'
import { HeroLandTaskGetBox } from '../../game/features/heroLand/heroLandTaskGetBox'
import { HeroLandTaskPanel } from '../../game/features/heroLand/heroLandTaskPanel'
import { ExchangeCodeBox } from '../../game/features/info/settings/exchangeCodeBox'
import { SetPanel } from '../../game/features/info/settings/setPanel'
import { CardConfirmBox } from '../../game/features/lottery/cardConfirmBox'
import { CardShowPanel } from '../../game/features/lottery/cardShowPanel'
import { LotteryService } from '../../game/features/lottery/lotteryService'
import { MailDetailBox } from '../../game/features/mail/mailDetailBox'
import { NpcLetterView } from '../../game/features/mail/npcLetterView'
import { FriendApplyPanel } from '../../game/features/newfriend/applyPanel'
import { JinLanBossList } from '../../game/features/newjinlan/bosses/bossModel'
import { GuildBossRankingBox } from '../../game/features/newjinlan/bosses/rankingBox'
import { GuildBossSettlementBox } from '../../game/features/newjinlan/bosses/settlementBox'
import { JinLanCreateConfirmView } from '../../game/features/newjinlan/join/createConfirmView'
import { JinLanDetailView } from '../../game/features/newjinlan/join/detailView'
import { JinLanCreatedPanel, JinLanJoinedPanel } from '../../game/features/newjinlan/join/greetings'
import { JinLanJoinView } from '../../game/features/newjinlan/join/joinView'
import { JinLanSettingsView } from '../../game/features/newjinlan/join/settingsView'
import { JinLanAppointBox } from '../../game/features/newjinlan/members/appointBox'
import { JinLanMemberMenu } from '../../game/features/newjinlan/members/memberMenu'
import { JinLanNoticeEditBox } from '../../game/features/newjinlan/members/noticeEditBox'
import { JinLanRoomInviteBox } from '../../game/features/newjinlan/rooms/roomInviteBox'
import type { Climb } from '../../game/features/newTower/climb/climb'
import { TowerBossDetailBox } from '../../game/features/newTower/climb/towerBossDetailBox'
import { TowerResultPanel } from '../../game/features/newTower/climb/towerResultPanel'
import { NewTowerDailyClearPanel } from '../../game/features/newTower/daily/newTowerDailyClearPanel'
import { TowerFloorChangeBox } from '../../game/features/newTower/panel/towerFloorChangeBox'
import { floorRow } from '../../game/features/newTower/towerModel'
import { WuxueBookDetailBox } from '../../game/features/newWuxue/books/wuxueBookDetailBox'
import { MijiDetailBox } from '../../game/features/newWuxue/manuals/mijiDetailBox'
import { MijiDurabilityBox } from '../../game/features/newWuxue/manuals/mijiDurabilityBox'
import { WuxuePromotionView } from '../../game/features/newWuxue/master/wuxuePromotionView'
import { TalentExpBox } from '../../game/features/newWuxue/meridians/talentExpBox'
import { JuexueLevelUpBox } from '../../game/features/newWuxue/ultimates/juexueLevelUpBox'
import { JuexueLevelUpView } from '../../game/features/newWuxue/ultimates/juexueLevelUpView'
import { PartnerExchangeBox } from '../../game/features/partner/detail/partnerExchangeBox'
import { PartnerGiftBox } from '../../game/features/partner/detail/partnerGiftBox'
import { PartnerLvup } from '../../game/features/partner/detail/partnerLvup'
import { PartnerCookingBox } from '../../game/features/partner/outing/partnerCookingBox'
import { PartnerInviteChoose } from '../../game/features/partner/outing/partnerInviteChoose'
import { PartnerInviteResultBox } from '../../game/features/partner/outing/partnerInviteResultBox'
import { PartnerInviteRoulette } from '../../game/features/partner/outing/partnerInviteRoulette'
import { PartnerInviteShowView } from '../../game/features/partner/outing/partnerInviteShowView'
import { PartnerInviteTalkView } from '../../game/features/partner/outing/partnerInviteTalkView'
import { PositionTestPreviewBox } from '../../game/features/position/positionTestPreviewBox'
import { NewRushTopMainPanel } from '../../game/features/rankActivity/panel/newRushTopMainPanel'
import { RushTopRankListPanel } from '../../game/features/rankActivity/ranking/rushTopRankListPanel'
import { BestMemberVotePanel } from '../../game/features/rankActivity/vote/bestMemberVotePanel'
import { PrivilegeRewardBox } from '../../game/features/recharge/cards/privilegeRewardBox'
import { RewardPreview } from '../../game/features/rewardPreview/rewardPreview'
import { RewardPreview2 } from '../../game/features/rewardPreview/rewardPreview2'
import { EquipAppraiseBox } from '../../game/features/role/compare/equipAppraiseBox'
import { EquipChangeView } from '../../game/features/role/compare/equipChangeView'
import { EquipCompareBox } from '../../game/features/role/compare/equipCompareBox'
import { FashionDurabilityBox } from '../../game/features/role/fashion/fashionDurabilityBox'
import { EquipGemChangeView } from '../../game/features/role/gems/equipGemChangeView'
import { SystemPreviewDetailBox } from '../../game/features/systempreview/systemPreviewDetailBox'
import { TeachExpBox } from '../../game/features/teach/teachExpBox'
import { TitleActivateView } from '../../game/features/title/titleActivateView'
import { TombBossInfoPanel } from '../../game/features/tomb/fight/tombBossInfoPanel'
import { TombLogPanel } from '../../game/features/tomb/log/tombLogPanel'
import { TombMessageDetailPanel } from '../../game/features/tomb/log/tombMessageDetailPanel'
import { TombTalkBox } from '../../game/features/tomb/talk/tombTalkBox'
import { VisitCapitalSettleBox } from '../../game/features/visitCapital/stage/visitCapitalSettleBox'
import { DailyBossList } from '../../game/models/bosses/dailyBossList'
import { GuildBossList } from '../../game/models/bosses/guildBossList'
import { HeroLandBossList } from '../../game/models/bosses/heroLandBossList'
import { PracticeBossList } from '../../game/models/bosses/practiceBossList'
import { YumenPassManager } from '../../game/models/bosses/yumenPassManager'
import { type GuildMember, JinLanModel } from '../../game/models/guild/jinLanModel'
import type { GuildCard } from '../../game/models/guild/jinLanProxy'
import { NewWuxueModel } from '../../game/models/newWuxue/newWuxueModel'
import { PartnerModel } from '../../game/models/partner/partnerModel'
import type { RankRow } from '../../game/models/rankDataCache'
import { EquipSlot } from '../../game/models/role/equipSlot'
import { RushTopManager } from '../../game/models/rushTop/rushTopManager'
import { SystemPreviewModel } from '../../game/models/systemPreview'
import { DuelKind } from '../../game/shared/arena'
import { Gender } from '../../game/shared/avatar'
import { FightHeadType, type FightRole } from '../../game/shared/fight'
import { BanquetType, type CookingDish } from '../../game/shared/food'
import { cardId } from '../../game/shared/growth/ids'
import { LEADER } from '../../game/shared/guild/roles'
import type { Outing } from '../../game/shared/outings'
import { type TombEvent, TombFind, TombStatus } from '../../game/shared/tomb'
import { PropItemSource } from '../../game/ui/items/propItemData'
import { enterTraining } from '../../game/world/getWayJump'
import { jumpTo } from '../../game/world/router/jumpTo'

/**
 * Runs in the page of the game: views that have to be told what to show, each with something to show. Who tries them out has
 * opened their feature before.
 */

/** Places where players meet, and features to which the home leads only with something to show, or not by itself. */
export const ways: Record<string, () => unknown> = {
  // The first three go through the router by the name of a target; the others call an opener
  // directly.
  city: () => jumpTo('city'),
  map: () => jumpTo('main_602'),
  ownSect: () => jumpTo('group_in'),
  ownPage: () => OpenModule.openMyInfo(),
  sectMap: () => OpenModule.openGroupMap(),
  training: () => enterTraining(),
  // The 2 is fixed, here and in sectHall and sectWar: which sect is visited does not depend on the
  // group in the player's own record.
  sect: () => OpenModule.openGroup(2, 'GroupBrotherChallenge'),
  sectHall: () => OpenModule.openGroupAudience(2),
  sectWar: () => OpenModule.openGroupWar('detail', 2),
  sectTasks: () => OpenModule.openGroupTaskLottery(),
  ranks: () => OpenModule.openRank(null, 'svFp', 'svFp'),
  // The same activity name, practice, goes to the two CommonActivity panels in the second table,
  // so a change of the name concerns all three.
  eventParts: () => OpenModule.openCommActPart('detail', 'practice'),
  fund: () => OpenModule.openFundTip('killFund'),
  // The rewards are declared further down. That works because the arrow reads them only when it is
  // called, after the whole module has run; read while this table is being built, they would throw
  // a ReferenceError.
  passUnlocked: () => OpenModule.openXSLUnlock(rewards),
  face: () => {
    const { skin, group, sex } = getUserField()
    // The parameter hides the player's own sex inside this arrow. Both faces come from the
    // player's one skin and differ only in what is set at 0, while grade below gets the outer sex,
    // that of the player.
    const faceOf = (sex: Gender) => skin.with(0, sex)
    return OpenModule.openFace({
      male: faceOf(Gender.male),
      female: faceOf(Gender.female),
      grade: sex,
      group,
      changeMode: true,
    })
  },
}

/**
 * The spread has to come first: the name and type after it replace those of the player's record,
 * and everything else stays as the player has it. The copy is shallow and made once, when the
 * module loads. Later changes to the record's own fields do not reach it, and nested objects are
 * shared with whatever the cache returned.
 */
export const somebody: FightRole = {
  ...getCache('User.getInfo', 'i'),
  name: '沈青',
  type: FightHeadType.Player,
}
/**
 * Gives four cards whose ids differ only in the middle argument, 1 to 4, with two of each.
 * CardShowPanel gets them as the main awards, beside the rewards below as extra ones.
 */
const cards = [1, 2, 3, 4].map((place) => ({ propId: cardId(1, place, 3), num: 2 }))
/**
 * Gives four different props, three of each. One array serves several entries and whoever imports
 * it, so a view that sorted or emptied it would change what the next one is given.
 */
export const rewards = [101, 102, 172, 80112].map((propId) => ({ propId, num: 3 }))
/**
 * The fields that a dish has in common while it cooks, once it is eaten and at a banquet. Each of
 * the three spreads them into an object of its own, so this one is not handed to a view itself.
 */
const dish = { id: 1, fId: 1, hp: 90 }
/**
 * The end is a fixed number, not counted from the time of loading, so the dish is the same in each
 * run. One object serves both CookFinishView and CookingSpeedUpPanel; a field changed for one of
 * them changes for the other too.
 */
const cooking: CookingDish = { ...dish, pos: 0, nId: 1001, time: 3600, finishTime: 4e9 }
/**
 * Names the same npc, 1001, as the cooking dish and the partner entries below. PartnerCookingBox
 * gets the outing itself, PartnerInviteResultBox a list with it as the single element.
 */
const outing: Outing = { npc: 1001, propId: 102, num: 3 }
/**
 * JinLanDetailView gets this card itself, JinLanJoinView a list that holds nothing else. As the
 * type is declared and not cast, the compiler complains here as soon as a card needs another
 * field.
 */
const guild: GuildCard = {
  id: 1,
  name: '青山',
  icon: 1,
  num: 3,
  maxNum: 30,
  open: 1,
  limitLv: 1,
  president: '沈青',
  lv: 3,
  declaration: '',
  totalFp: 9000,
  apply: 0,
}
/**
 * A ranking of a single row. GuildBattleResultBox gets the list and also its first row, the same
 * object, so the row passed separately is sure to be found in the list.
 */
const places: RankRow[] = [{ rank: 1, name: '青山', score: 30, flag: 1 }]
/**
 * TombTalkBox gets a copy of this with another cId, so the one written here does not reach that
 * view. The other fields do, among them the type and the status.
 */
const find: TombEvent = {
  id: 1,
  pos: 1,
  type: TombFind.boss,
  cId: 61801,
  status: TombStatus.open,
  findUser: '沈青',
  findRole: 1,
  guildRole: 1,
  user_id: 1,
  ts: 0,
}
/**
 * A function and not a constant, so that the table is read when an entry runs and need not be
 * there when the module loads. It takes the first of the npc awards in row 1; without that row it
 * throws before any view is opened.
 */
const meeting = () => getConfig('group_new_travel_json', 1)!.npcAwards[0]!
/**
 * Looks the player up by his own id among the members the guild model knows, so the views about a
 * member show himself. The cast checks nothing: he has to be in a guild, and the model has to have
 * its members, before an entry uses this.
 */
const member = () => singleton(JinLanModel).getUser(getUserField('uId')) as GuildMember
/**
 * Finds the lowest id of a table, since JavaScript lists whole-number keys in ascending order,
 * however the rows were added: keys 7 and 3 give the strings 3 and 7, and so the number 3. A
 * missing or empty table has no first key, and Number(undefined) makes that NaN instead of an
 * error.
 */
const first = (table: 'fashion_json' | 'tomb_forbidden_area_json') =>
  Number(Object.keys(getConfig(table) ?? {})[0])
/**
 * Turns the first id in the manager's list into the boss model, which is what
 * CrossTokenBossInfoBox is built with. The manager is fetched at the call, and its list must not
 * be empty by then.
 */
const bossOfPass = () => {
  const { Instance: pass } = YumenPassManager
  return pass.getBossModel(pass.bossIDS[0]!)
}
/**
 * Asks the manager anew at each call, so it follows a list that changes. The exclamation mark only
 * quiets the compiler: with an empty list this gives undefined, on which NewRushTopMainPanel's
 * entry throws when it reads the id, while the ranking and the vote would be handed the undefined
 * itself.
 */
export const competition = () => singleton(RushTopManager).getList()[0]!
/**
 * The cast by way of unknown turns off the compiler's check, so nothing reports a field of Match
 * that is absent here. If the ready or the search view comes to read another one, it has to be
 * added by hand. The rank and score after the spread replace any that the player's record brings
 * along.
 */
const opponent = { tId: 1, op: { ...somebody, rank: 9, score: 900 } } as unknown as Match
/**
 * Reads what the player wears in slot 1 when an entry runs, so that slot must be filled by then.
 * It serves the appraisal and both sides of the comparison.
 */
const worn = () => EquipSlot.get(1).propModel!

/**
 * Entries open a view either by the show method of its class or by handing a new instance to
 * UI.openBox, with the data in the constructor or after the view, as the class wants it. Instances
 * are made inside the arrows, so each call gets a fresh one and nothing is kept between two runs.
 * The keys are plain strings to the compiler: a misspelt one is not reported.
 */
export const shown: Record<string, () => unknown> = {
  AchievementDetailView: () => AchievementDetailView.show(1),
  ArenaReadyView: () => UI.openBox(new ArenaReadyView(), opponent, 1),
  ArenaSearchView: () => UI.openBox(new ArenaSearchView(), opponent, DuelKind.free),
  ArenaResultBox: () =>
    UI.openBox(
      new ArenaResultBox(),
      { rank: 20, score: 900, time: 9 },
      { addScore: 12, awards: rewards },
      somebody,
    ),
  // The callback does nothing, so whatever the box calls it for has no consequence here. The same
  // holds for the empty callbacks of DiceDrawSpecialPanel, PartnerInviteRoulette and
  // PartnerInviteTalkView.
  ArenaChallengeConfirmBox: () => UI.openBox(new ArenaChallengeConfirmBox(), () => {}, '沈青'),
  // Ids like this one are written out and not looked up first, so one that no longer fits the
  // game's data shows itself only when the entry runs.
  ArmBookDetailPanel: () => ArmBookDetailPanel.show(140601, PropItemSource.ARM_BOOK),
  ArmBookGuidePanel: () => ArmBookGuidePanel.show(),
  ArmSkinDetailBox: () => ArmSkinDetailBox.show(80111),
  // Takes the same id as the detail box above, so both views are about one skin.
  ArmSkinDurabilityBox: () => ArmSkinDurabilityBox.show(80111),
  BagGetWayBox: () => BagGetWayBox.show(175),
  // The second number is the one BagGetWayBox is given above; the two belong together when one of
  // them is changed.
  DropListBox: () => DropListBox.show(33, 175),
  GiftToNpcView: () => GiftToNpcView.show(7301),
  BagChooseBox: () => BagChooseBox.show(505),
  BagDetailBox: () => BagDetailBox.show({ propId: 485, num: 3 }),
  // The row is written out here instead of being read from a table. Its formula is an empty list,
  // so code that walks through it finds no element.
  SynthesisDetailBox: () =>
    SynthesisDetailBox.show({ id: 511, propId: 511, quality: 3, isShow: 1, formula: [] }),
  // The first boss is taken from the list at the time of the call. An empty list would put
  // undefined into the constructor, as the exclamation mark is gone at run time; the same goes for
  // HeroLandBossInfoBox and GuildBossRankingBox.
  PracticeBossInfoBox: () => UI.openBox(new PracticeBossInfoBox(PracticeBossList.i.getList()[0]!)),
  CrossTokenBossInfoBox: () => UI.openBox(new CrossTokenBossInfoBox(bossOfPass())),
  HeroLandBossInfoBox: () => HeroLandBossInfoBox.show(HeroLandBossList.i.getList()[0]!),
  HeroLandBoxRewardPanel: () => UI.openBox(new HeroLandBoxRewardPanel()),
  HeroLandTaskGetBox: () => UI.openBox(new HeroLandTaskGetBox({ id: 1, value: 10 }, [somebody])),
  HeroLandTaskPanel: () => UI.openBox(new HeroLandTaskPanel()),
  CommonActivityGiftPacksPanel: () => CommonActivityGiftPacksPanel.show('practice'),
  CommonActivityRankPanel: () => CommonActivityRankPanel.show('practice', 'sv'),
  GuildBattleResultBox: () => UI.openBox(new GuildBattleResultBox(places, places[0]!)),
  // The record is made by its own class from plain fields: the id, fId and hp of 90 come from the
  // shared dish, the rest is added here. As the additions stand after the spread, they would win
  // over a field of the same name in the dish.
  BanquetSituationView: () =>
    BanquetSituationView.show(EatenRecord.create({ ...dish, eatTime: 9, new: 1, type: 1, tHp: 50 })),
  GoBanquetPanel: () =>
    GoBanquetPanel.show({ ...dish, type: BanquetType.GLOBAL, uId: 1, tUid: 1, user: somebody, endTime: 4e9 }),
  CookFinishView: () => CookFinishView.show(cooking),
  CookingSpeedUpPanel: () => CookingSpeedUpPanel.show(cooking, 940),
  GuildBossAwardListBox: () => UI.openBox(new GuildBossAwardListBox()),
  GuildBossInfoBox: () => GuildBossInfoBox.show(GuildBossList.i.getList()[0]),
  GuildBossMainPanel: () => UI.openBox(new GuildBossMainPanel()),
  DailyBossInfoPanel: () => DailyBossInfoPanel.show(DailyBossList.i.getList()[0]),
  DailyBossMain: () => DailyBossMain.show(1),
  DiceDrawSpecialPanel: () => DiceDrawSpecialPanel.show({ propId: 80112, num: 1, big_awards: 1 }, () => {}),
  // Both calls read the same table row, so the npc in the second object matches the award in the
  // first. A fixed npc could drift apart from the table.
  FateFindEventBox: () => FateFindEventBox.show(meeting(), { buildingId: 1, eventId: 1, npc: meeting().npc }),
  FateFindResultBox: () => FateFindResultBox.show([{ buildingId: 1, eventId: 1, npc: 1001, num: 1 }]),
  FateFindBuildingBox: () => FateFindBuildingBox.show(1),
  // The one entry of this table that goes through OpenModule. It neither builds the view nor
  // passes anything to it.
  TreasureBox: () => OpenModule.openTreasure(),
  TreasureRewardPanel: () => TreasureRewardPanel.show('booty_draw_json'),
  GroupBrotherResultBox: () => GroupBrotherResultBox.show(true, 3, 20),
  // This view wants the whole row of the npc and not its id, so the row is looked up here, at the
  // time of the call.
  GroupNpcFightBox: () => GroupNpcFightBox.show(getConfig('npc_json', 42)!),
  GroupAttendConfirm: () => GroupAttendConfirm.show(2),
  GroupRankPanel: () => GroupRankPanel.show('groupFp', { gId: 3 }, 'r.j'),
  NameBox: () => UI.openBox(new NameBox()),
  ExchangeCodeBox: () => UI.openBox(new ExchangeCodeBox()),
  SetPanel: () => UI.openBox(new SetPanel()),
  // The panel is built with a lottery service, not with lists. Object.assign writes the cards and
  // extra awards into a new service and returns that same object, so it keeps its methods, no draw
  // has to be made first, and no service in use elsewhere is changed.
  CardShowPanel: () =>
    UI.openBox(new CardShowPanel(Object.assign(new LotteryService(), { awds: cards, extraAwds: rewards }))),
  CardConfirmBox: () => UI.openBox(new CardConfirmBox({ gc: 280, times: 10 })),
  MailDetailBox: () => MailDetailBox.show(1),
  NpcLetterView: () => NpcLetterView.show(1001),
  TowerBossDetailBox: () => UI.openBox(new TowerBossDetailBox(floorRow(1))),
  // Of a Climb there is just the floor. The cast lets the other fields be absent, and reading one
  // of them in the panel would give undefined.
  TowerResultPanel: () => UI.openBox(new TowerResultPanel(), { towerFloor: 12 } as Climb),
  NewTowerDailyClearPanel: () => NewTowerDailyClearPanel.show(20),
  TowerFloorChangeBox: () => UI.openBox(new TowerFloorChangeBox(2)),
  WuxueBookDetailBox: () => UI.openBox(new WuxueBookDetailBox(), NewWuxueModel.getList()[0]),
  MijiDetailBox: () => MijiDetailBox.show(1510403),
  MijiDurabilityBox: () => MijiDurabilityBox.show(1510403),
  WuxuePromotionView: () => UI.openBox(new WuxuePromotionView()),
  // The second state is two levels above the first although its value is smaller: from 90 at level
  // 3 to 10 at level 5. This is the case where levels are crossed, and the plain difference of the
  // values, 10 - 90 = -80, does not tell the gain.
  TalentExpBox: () =>
    UI.openBox(new TalentExpBox(), 'talentExpConvert', { value: 90, lv: 3 }, { value: 10, lv: 5 }),
  JuexueLevelUpBox: () => UI.openBox(new JuexueLevelUpBox(), 2, 'atk'),
  JuexueLevelUpView: () => UI.openBox(new JuexueLevelUpView(), 'atk'),
  FriendApplyPanel: () => UI.openBox(new FriendApplyPanel()),
  GuildBossRankingBox: () => GuildBossRankingBox.show(JinLanBossList.i.getList()[0]!),
  GuildBossSettlementBox: () =>
    UI.openBox(new GuildBossSettlementBox(), rewards, { hurt: 9e5, bossName: '石佛', lft: 10 }),
  JinLanCreateConfirmView: () => UI.openBox(new JinLanCreateConfirmView(), { name: '青山', declaration: '' }),
  JinLanDetailView: () => JinLanDetailView.show(guild),
  JinLanCreatedPanel: () => UI.openBox(new JinLanCreatedPanel()),
  JinLanJoinedPanel: () => UI.openBox(new JinLanJoinedPanel()),
  JinLanJoinView: () => UI.openBox(new JinLanJoinView(), [guild]),
  // The role is passed in and not read from the player, so the view is opened for a leader
  // whatever he is in his guild.
  JinLanSettingsView: () => JinLanSettingsView.show(LEADER),
  JinLanAppointBox: () => UI.openBox(new JinLanAppointBox(), member()),
  // Needs the stage besides the member, so the display has to be running. Both are read at the
  // call and not when the module loads.
  JinLanMemberMenu: () => JinLanMemberMenu.show(member(), display.stage!, true),
  JinLanNoticeEditBox: () => UI.openBox(new JinLanNoticeEditBox()),
  JinLanRoomInviteBox: () => JinLanRoomInviteBox.show({ cId: 1, name: '沈青' }),
  PartnerExchangeBox: () => PartnerExchangeBox.show(1001),
  PartnerGiftBox: () => PartnerGiftBox.show(1001),
  // Takes the partner's model, where the entries around it pass the id 1001. PartnerModel must
  // therefore know this partner already.
  PartnerLvup: () => PartnerLvup.show(PartnerModel.get(1001)!),
  PartnerCookingBox: () => PartnerCookingBox.show(outing),
  PartnerInviteChoose: () => PartnerInviteChoose.show(1001),
  PartnerInviteResultBox: () => PartnerInviteResultBox.show([outing]),
  PartnerInviteRoulette: () => PartnerInviteRoulette.show(1001, () => {}),
  PartnerInviteShowView: () => UI.openBox(new PartnerInviteShowView(1001)),
  PartnerInviteTalkView: () => UI.openBox(new PartnerInviteTalkView(1001, () => {})),
  PositionTestPreviewBox: () => PositionTestPreviewBox.show(),
  NewRushTopMainPanel: () => NewRushTopMainPanel.show(competition().id),
  RushTopRankListPanel: () => RushTopRankListPanel.show(competition()),
  // Depends on two things at once: the player's guild id and a competition in the manager's list.
  // Both are read when the entry runs.
  BestMemberVotePanel: () => BestMemberVotePanel.show(getUserField('guildId'), competition()),
  PrivilegeRewardBox: () => PrivilegeRewardBox.show('tq1'),
  RewardPreview: () => RewardPreview.show('group_bro'),
  RewardPreview2: () => RewardPreview2.show('cityWar'),
  EquipAppraiseBox: () => EquipAppraiseBox.show(worn()),
  EquipChangeView: () => EquipChangeView.show(1),
  // Both calls give the piece from the same slot, so it is compared with itself: one worn piece is
  // enough, and the two sides have equal values.
  EquipCompareBox: () => EquipCompareBox.show(worn(), worn()),
  // The id comes from the table, so the entry goes on working when rows are added or removed, as
  // long as one is left.
  FashionDurabilityBox: () => FashionDurabilityBox.show(first('fashion_json')),
  EquipGemChangeView: () => EquipGemChangeView.show(1, 1),
  // The box gets just the id of the first preview. With an empty list, reading it throws here,
  // before the box is opened.
  SystemPreviewDetailBox: () => SystemPreviewDetailBox.show(SystemPreviewModel.getList()[0]!.c.id),
  TeachExpBox: () => TeachExpBox.show(200),
  TitleActivateView: () => TitleActivateView.show(90002, true),
  // An id and a cId are enough here, unlike in TombTalkBox below, which is built with a whole
  // event.
  TombBossInfoPanel: () => TombBossInfoPanel.show({ id: 1, cId: 61801 }),
  TombLogPanel: () => UI.openBox(new TombLogPanel()),
  TombMessageDetailPanel: () => UI.openBox(new TombMessageDetailPanel()),
  // The copy gets the lowest id of the forbidden areas as its cId and leaves the shared event as
  // it was. The id is looked up at the call, so that table has to be loaded by then.
  TombTalkBox: () => UI.openBox(new TombTalkBox({ ...find, cId: first('tomb_forbidden_area_json') })),
  // The id is a string here, where the other objects in this table have numbers as their id.
  VisitCapitalSettleBox: () => VisitCapitalSettleBox.show({ id: '1', isWin: true, stages: 3 }),
}

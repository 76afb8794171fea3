/** Tables that the game server reads as well, each under its name in the game. */
export { counts as count } from '../../shared/counts'
export { entrances as open_entrance } from '../../shared/entrances'
export { cheer } from '../../shared/fightPrices'
export { achievement } from '../../shared/growth/rows/achievement'
export { activityRank as activity_rank } from '../../shared/growth/rows/activityRank'
export { weekAwards as pvp_week_award } from '../../shared/growth/rows/arena'
export {
  booty,
  bootyClassify as booty_classify,
  bootyGuide as booty_guide,
} from '../../shared/growth/rows/booty'
export {
  bootyDraw as booty_draw,
  bootySeniorDraw as booty_senior_draw,
} from '../../shared/growth/rows/bootyDraw'
export { born } from '../../shared/growth/rows/born'
export { optionalBox as optional_box } from '../../shared/growth/rows/boxes'
export { cardDraw as card_draw } from '../../shared/growth/rows/cardDraw'
export { checkAchievement as check_achievement } from '../../shared/growth/rows/checkAchievement'
export { equip } from '../../shared/growth/rows/equip'
export { equipChange as equip_change } from '../../shared/growth/rows/equipChange'
export { equipDraw as equip_draw } from '../../shared/growth/rows/equipDraw'
export { equipEntry as equip_entry } from '../../shared/growth/rows/equipEntry'
export { equipLv as equip_lv } from '../../shared/growth/rows/equipLv'
export { equipMaster as equip_master } from '../../shared/growth/rows/equipMaster'
export { escortOrders as escort } from '../../shared/growth/rows/escort'
export {
  crossArenaChests as cross_pvp_buy,
  crossArenaRank as cross_pvp_rank,
  crossPalaceRank as visit_cross_capital_rank,
  crossTombRank as cross_tomb_forbidden_area_rank,
  palaceChests as visit_capital_buy,
  palaceChests as visit_cross_capital_buy,
  palaceRank as visit_capital_rank,
  practiceChests as cross_experience_buy,
  practiceRank as cross_experience_rank,
  tombRank as tomb_forbidden_area_rank,
  yumenPassChests as yumen_pass_cross_buy,
  yumenPassRank as yumen_pass_cross_rank,
} from '../../shared/growth/rows/eventRanks'
export { fashion } from '../../shared/growth/rows/fashion'
export { formula, formulaMultiple as formula_multiple } from '../../shared/growth/rows/formula'
export { gem, gemMaster as gem_master, gemPosition as gem_position } from '../../shared/growth/rows/gem'
export { getway } from '../../shared/growth/rows/getway'
export { gotoTable as goto } from '../../shared/growth/rows/goto'
export { groupNewEvent as group_new_event } from '../../shared/growth/rows/groupEvent'
export { groupPosition as group_position } from '../../shared/growth/rows/groupPosition'
export {
  groupTask as group_task,
  groupTaskAwards as group_task_awards,
} from '../../shared/growth/rows/groupTask'
export { groupTrainroom as group_trainroom } from '../../shared/growth/rows/groupTrainroom'
export {
  battleMaps as guild_battle,
  battleMaps as cross_guild_battle,
  crossGuildBattleRank as cross_guild_battle_rank,
  guildBattleRank as guild_battle_rank,
} from '../../shared/growth/rows/guildBattle'
export { headIcon as headicon, titleNew as title_new } from '../../shared/growth/rows/honours'
export { item } from '../../shared/growth/rows/item'
export {
  cookPositionCost as cook_position_cost,
  cookPrivateBanquet as cook_private_banquet,
} from '../../shared/growth/rows/kitchen'
export { knightOrder as knight_order } from '../../shared/growth/rows/knightOrder'
export { level } from '../../shared/growth/rows/level'
export {
  disguises as visit_capital_buff,
  ownPalace as visit_capital,
  sharedPalace as visit_cross_capital,
} from '../../shared/growth/rows/palace'
export { param } from '../../shared/growth/rows/param'
export {
  npcPartnerInvite as npc_partner_invite,
  npcPartnerLv as npc_partner_lv,
} from '../../shared/growth/rows/partner'
export { npcFate as npc_fate } from '../../shared/growth/rows/people'
export { dailyTask as daily_task, weeklyTask as weekly_task } from '../../shared/growth/rows/periodTask'
export { pill } from '../../shared/growth/rows/pill'
export {
  sevendayTask as sevenday_task,
  sevendayTaskBox as sevenday_task_box,
} from '../../shared/growth/rows/sevendayTask'
export { shenbing, shenbingMaster as shenbing_master } from '../../shared/growth/rows/shenbing'
export { shenbingSkin as shenbing_skin } from '../../shared/growth/rows/shenbingSkin'
export {
  skill,
  skillMaster as skill_master,
  skillTalent as skill_talent,
} from '../../shared/growth/rows/skill'
export { systemPreview as system_preview } from '../../shared/growth/rows/systemPreview'
export { token } from '../../shared/growth/rows/token'
export {
  tombRows as cross_tomb_forbidden_area,
  tombRows as tomb_forbidden_area,
} from '../../shared/growth/rows/tomb'
export { groupNewTravel as group_new_travel } from '../../shared/growth/rows/travel'
export {
  uniqueDefenseSkill as unique_defense_skill,
  uniqueSkill as unique_skill,
} from '../../shared/growth/rows/uniqueSkill'
export { uniqueSkinSkill as unique_skin_skill } from '../../shared/growth/rows/uniqueSkinSkill'
export { vip } from '../../shared/growth/rows/vip'
export { yaoyu } from '../../shared/growth/rows/yaoyu'
export { guildBosses as brother_contract_boss } from '../../shared/guild/bosses'
export { donations as brother_contract_build } from '../../shared/guild/donations'
export {
  formationLevels as faction_zf_lv,
  formations as faction_zf,
  formationUnlocks as brother_contract_queue,
} from '../../shared/guild/formations'
export { guildLevels as brother_contract } from '../../shared/guild/levels'
export { killTitles as kill_title } from '../../shared/killTitles'
export { nameParts as name } from '../../shared/names'
export { activity } from '../../shared/offers/rows/activity'
export { privilegeCard as privilege_card } from '../../shared/offers/rows/cards'
export { firstRecharge as first_recharge } from '../../shared/offers/rows/firstRecharge'
export { freeBuy as free_buy } from '../../shared/offers/rows/freeBuy'
export { fund } from '../../shared/offers/rows/funds'
export { giftShop as gift_shop } from '../../shared/offers/rows/giftShop'
export { awards, greatKnight as great_knight } from '../../shared/offers/rows/gifts'
export { activityGift as activity_gift } from '../../shared/offers/rows/packs'
export { openQuestion as open_question } from '../../shared/offers/rows/surveys'
export { contracts as brother_contract_store } from '../../shared/shops'
export {
  dailyTimes as mission_daily_times,
  dailyTrials as mission_daily,
  guildTrials as faction_daily,
  islandTrials as hero_land_cross,
  passTrials as yumen_pass_cross,
  practiceTrials as cross_experience,
} from '../../shared/trials'
export { sects as group } from '../../shared/world/sects'

/*
 * Gathers the handlers of all features into two tables, one for the game's own connections and one
 * for cross servers, and derives from them the types the client's code is checked against. The
 * types follow from the handlers themselves, so a changed answer shows up in the client without a
 * second declaration. Loading it also runs the imported modules, and some, such as hunts and
 * lottery, register their badges as they load; a feature dropped here may lose its badge along
 * with its requests.
 */
import type { Kept } from '../socket/clientView'
import type { StartBlocks } from '../world/blocks'
import { achievementRoutes } from './achievements'
import { activityRoutes } from './activities'
import { arenaRoutes } from './arena'
import { treasureRoutes } from './arm/book'
import { skinRoutes } from './arm/skins'
import { weaponRoutes } from './arm/weapon'
import { itemRoutes } from './bag/items'
import { recipeRoutes } from './bag/recipes'
import { birthRoutes } from './birth'
import { bossRoutes } from './bosses'
import { chatRoutes } from './chat'
import { codeRoutes } from './codes'
import { competitionRoutes } from './competitions'
import { crossSceneRoutes } from './crossScenes'
import { diceRoutes } from './dice'
import { escortRoutes } from './escort'
import { eventTrialRoutes } from './eventTrials'
import { featureRoutes } from './features'
import { feudRoutes } from './feuds'
import { guildRoutes } from './guild'
import { guildBattleRoutes } from './guildBattle'
import { islandRoutes } from './heroLand'
import { banquetRoutes } from './home/banquets'
import { kitchenRoutes } from './home/kitchen'
import { outingRoutes } from './home/outings'
import { partnerRoutes } from './home/partners'
import { travelRoutes } from './home/travel'
import { huntRoutes } from './hunts'
import { lotteryRoutes } from './lottery'
import { mailRoutes } from './mail'
import { missionRoutes } from './missions'
import { towerRoutes } from './newTower'
import { bookRoutes } from './newWuxue/books'
import { manualRoutes } from './newWuxue/manuals'
import { talentRoutes } from './newWuxue/talents'
import { ultimateRoutes } from './newWuxue/ultimates'
import { publisherRoutes } from './publisher'
import { questRoutes } from './quests'
import { rankRoutes } from './ranks'
import { rechargeRoutes } from './recharge'
import { equipmentRoutes } from './role/equipment'
import { fashionRoutes } from './role/fashion'
import { gemRoutes } from './role/gems'
import type { Routes } from './route'
import { sceneRoutes } from './scenes'
import { boutRoutes } from './sect/bouts'
import { brotherRoutes } from './sect/brothers'
import { dutyRoutes } from './sect/duties'
import { membershipRoutes } from './sect/membership'
import { sessionRoutes } from './session'
import { settleRoutes } from './settle'
import { sevenDayRoutes } from './sevenDays'
import { shopRoutes } from './shop'
import { socialRoutes } from './social'
import { staminaRoutes } from './stamina'
import { taskRoutes } from './tasks'
import { teachRoutes } from './teach'
import { titleRoutes } from './title'
import { tokenRoutes } from './token'
import { crossTombRoutes, tombRoutes } from './tomb'
import { trialRoutes } from './trials'
import { palaceRoutes } from './visitCapital'
import { welfareRoutes } from './welfare'

export type { Parts, Seen } from '../world/activities'

/**
 * With satisfies the object is checked against Routes but keeps its exact request names and answer
 * types, which Served needs; an annotation of Routes would widen them away. Names have to be
 * unique across the features: where two spreads share one, the later silently replaces the
 * earlier.
 */
const own = {
  ...sessionRoutes,
  ...birthRoutes,
  ...codeRoutes,
  ...achievementRoutes,
  ...activityRoutes,
  ...arenaRoutes,
  ...itemRoutes,
  ...recipeRoutes,
  ...kitchenRoutes,
  ...banquetRoutes,
  ...chatRoutes,
  ...competitionRoutes,
  ...socialRoutes,
  ...mailRoutes,
  ...towerRoutes,
  ...feudRoutes,
  ...guildRoutes,
  ...guildBattleRoutes,
  ...travelRoutes,
  ...escortRoutes,
  ...partnerRoutes,
  ...outingRoutes,
  ...weaponRoutes,
  ...skinRoutes,
  ...treasureRoutes,
  ...equipmentRoutes,
  ...gemRoutes,
  ...fashionRoutes,
  ...islandRoutes,
  ...huntRoutes,
  ...bookRoutes,
  ...talentRoutes,
  ...ultimateRoutes,
  ...lotteryRoutes,
  ...diceRoutes,
  ...manualRoutes,
  ...membershipRoutes,
  ...brotherRoutes,
  ...dutyRoutes,
  ...boutRoutes,
  ...settleRoutes,
  ...taskRoutes,
  ...sevenDayRoutes,
  ...teachRoutes,
  ...titleRoutes,
  ...tokenRoutes,
  ...bossRoutes,
  ...trialRoutes,
  ...tombRoutes,
  ...eventTrialRoutes,
  ...sceneRoutes,
  ...missionRoutes,
  ...questRoutes,
  ...shopRoutes,
  ...staminaRoutes,
  ...rankRoutes,
  ...publisherRoutes,
  ...rechargeRoutes,
  ...welfareRoutes,
  ...palaceRoutes,
  ...featureRoutes,
} satisfies Routes

/**
 * Kept apart from own, so a request such as ctr.enter is not found in the table for the game's own
 * connections, nor are the game's own requests found in this one.
 */
const cross = { ...crossSceneRoutes, ...crossTombRoutes } satisfies Routes

/** Every request a player in the game can make. */
export const routes: Routes = own

/** Every request on a connection to a cross server. */
export const crossRoutes: Routes = cross

/**
 * Joins both tables for the types alone; at run time they stay separate. A name used in both would
 * therefore mix two handlers in one entry of Served.
 */
type All = typeof own & typeof cross

/** What each of them is answered, for the client's code. */
export type Served = { [R in keyof All]: ReturnType<All[R]> }

/**
 * Picks the cache key out of an answer's type. A union is taken member by member, and members that
 * aren't Kept add nothing, so a handler that returns something else in some cases still yields its
 * key.
 */
type KeyOf<Answer> = Answer extends Kept<infer Key extends string> ? Key : never

/** What the client keeps, by the keys of its cache: from the start, or since it has asked for it. */
export type Blocks = StartBlocks & {
  /**
   * Renames each entry from its request to its cache key: if bt.d answers a Kept with the key
   * 'Booty.getDrawInfo', the block stands under that key. Requests whose answers aren't kept map
   * to never and drop out. A key known just as string is dropped too, since it would turn into an
   * index signature that accepts any name. Extract then leaves the Kept members of the answer.
   */
  [R in keyof Served as string extends KeyOf<Served[R]> ? never : KeyOf<Served[R]>]: Extract<
    Served[R],
    Kept<unknown>
  >
}

/** What players are counted for, wherever it happens. Tasks, achievements and activities ask for it by these names. */
export type Deed =
  // Fights: ordinary monsters and bosses, also by bands of thirty levels, and the lesser ones of a kind of map.
  | 'monster'
  | 'boss'
  | `monsterLv${number}`
  | `worldBoss|${number}`
  | `missionLittleBoss${number}`
  | 'dailyBoss'
  | 'pvp'
  | 'pvpWin'
  | 'pvpPoints'
  | 'revenge'
  | 'slain'
  | 'arrest'
  // Experience won in an event.
  | 'practiceExp'
  | 'yumenPassExp'
  | 'palaceExp'
  | 'crossPalaceExp'
  | 'resurrection'
  // Errands, and days on which the player came.
  | 'login'
  | 'mainTask'
  | 'groupTask'
  | 'escort'
  | 'settle'
  // Crafts and draws.
  | 'furnace'
  | 'formulaPill'
  | 'chouka'
  | 'treasure'
  | 'equipDraw'
  // What was won, spent and paid: martial coins, killing spirit and stones; stamina and ingots; goods of shops; experience
  // of a patron, and on how many days there was some.
  | 'gainBc'
  | 'gainKillGas'
  | 'gainStone'
  | 'costPhy'
  | 'costGc'
  | 'buy'
  | 'recharge'
  | 'rechargeDay'

/** How often, by deed. */
export type Counts = Partial<Record<Deed, number>>

/** The `type` column of the item table. Numbers from 60 up are this game's own choice. */
export const ItemType = {
  card: 1,
  token: 4,
  consumables: 5,
  equip: 6,
  material: 7,
  hecheng: 15,
  title: 60,
  armSkin: 61,
  miji: 62,
  autoUseLoveItem: 63,
  qizhen: 64,
  equipPiece: 66,
  displayItem: 67,
  liwu: 68,
  currency: 100,
} as const

/** The `effectType` column of the item table: what using the item does, or what it is used for. */
export const ItemEffectType = {
  none: 0,
  /** Pays out its `value`: one at a time, or as many as wished. */
  single: 1,
  several: 2,
  rename: 4,
  danyao: 8,
  /** For somebody of the player's choice. */
  gift: 9,
  giftPack: 13,
  /** Pays out like others, but only to members of a sect. */
  sectPack: 16,
  disguise: 17,
  partner: 20,
  yaocai: 24,
  tupo: 26,
  gem: 29,
  randomTalent: 30,
  fashion: 38,
  noUseBag: 60,
  naijiu: 61,
  specialnaijiu: 62,
  speedup: 63,
  qizhen: 64,
  optional: 66,
  banqueItem: 67,
  buildItem: 68,
  tombSearch: 69,
} as const

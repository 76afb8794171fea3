/** The `type` column of the item table. Numbers from 60 up are this game's own choice. */
export const ItemType = {
  consumables: 5,
  equip: 6,
  material: 7,
  hecheng: 15,
  title: 60,
  armSkin: 61,
  miji: 62,
  autoUseLoveItem: 63,
  qizhen: 64,
  token: 65,
  currency: 100,
} as const

/** The `effectType` column of the item table. */
export const ItemEffectType = {
  none: 0,
  danyao: 8,
  yaocai: 24,
  tupo: 26,
  gem: 29,
  fashion: 38,
  noUseBag: 60,
  naijiu: 61,
  specialnaijiu: 62,
  speedup: 63,
  qizhen: 64,
  partner: 65,
  optional: 66,
  banqueItem: 67,
  buildItem: 68,
} as const

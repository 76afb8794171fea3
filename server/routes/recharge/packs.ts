import type { PackSeller } from '../../../game/shared/offers/rows/packs'
import { takePack } from '../../features/giftPacks'
import type { Call, Routes } from '../route'

const free =
  (id: PackSeller) =>
  ({ player, params }: Call) => ({ awards: takePack(player, id, params.int('gId'), true) })

const paid =
  (id: PackSeller) =>
  ({ player, params }: Call) => ({ awards: takePack(player, id, params.int('gId'), false) })

/** Whose day or week has turned has new offers before any request is heard: all that is left is to tell him. */
const renew = () => ({})

export const packRoutes = {
  'ac.q': free('dailyGift'),
  'ac.s': free('weeklyGift'),
  'ac.t': free('monthlyGift'),
  'ac.ap': paid('dailyGift'),
  'ac.aq': paid('weeklyGift'),
  'ac.ar': paid('monthlyGift'),
  'ac.w': renew,
  'ac.x': renew,
  'ac.y': renew,
} satisfies Routes

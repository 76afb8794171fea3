/*
 * Activates, wears and mends costumes, and removes those whose time is over. The rows of fashion
 * say what a costume is, while player.fashions holds the player's own durability and expiry;
 * rowFor and costumeOf look up the two and refuse when there is none. What is worn is a list of
 * ids by place in player.i.fashion, with 0 for nothing, so dropping a costume has to clear its
 * place as well.
 */
import type { FashionRecord } from '../../../game/shared/growth/holdings'
import { FashionType, fashionPlaces } from '../../../game/shared/growth/kinds'
import { type FashionRow, fashion, isMadeFor } from '../../../game/shared/growth/rows/fashion'
import { ItemEffectType } from '../../../game/shared/itemKinds'
import { checkWearable, mend, unpack } from '../../features/wearables'
import { badParam, Refusal, Status } from '../../refusal'
import { type Player, playerHas } from '../../world/player'
import type { Routes } from '../route'

// Who was away at the end of a costume's time has no clock running for it.
playerHas(() => ({}), { passing: dropExpired })

export const fashionRoutes = {
  'fs.a': ({ player, params, clock }) => {
    const row = rowFor(player, params.int('cId'))
    const find = () => player.fashions.find(({ cId }) => cId === row.id)
    // Must run before the push below, because its last argument tells whether the costume is
    // already active. For a new one, toNum leaves out the first piece, whose durability is the
    // row.count given on creation.
    const toNum = unpack(player, row, !!find())
    const expire = row.time && { expire: clock.seconds + row.time }
    if (!find()) player.fashions.push({ cId: row.id, durability: row.count, new: 0, ...expire })
    const costume = find()!
    costume.durability += toNum
    // Time grows in proportion to durability: with a count of 100 and a time of 604800 seconds, a
    // toNum of 200 adds 1209600 seconds.
    if (costume.expire) costume.expire += (row.time! * toNum) / row.count
    return { toNum }
  },

  /** Puts a costume on, or with 0 takes off what is worn of a kind. */
  'fs.b': ({ player, params }) => {
    const place = fashionPlaces[params.int('type')]
    // Compared with undefined because 0 is a valid place.
    if (place === undefined) throw badParam('type')
    const cId = params.int('cId')
    if (cId) {
      const row = rowFor(player, cId)
      if (row.type !== params.int('type')) throw badParam('type')
      checkWearable(row, costumeOf(player, cId).durability)
    }
    player.i.fashion[place] = cId
    return {}
  },

  'fs.c': ({ player, params }) => {
    const row = rowFor(player, params.int('cId'))
    if (row.type !== FashionType.CLOTHES) throw new Refusal(Status.failed, '该时装无需补充耐久')
    const costume = costumeOf(player, row.id)
    const worn = { ...row, durability: costume.durability, effect: ItemEffectType.fashion, kind: row.grade }
    costume.durability = mend(player, worn, params.int('propId', row.propId))
    return {}
  },

  /** The player has seen these. */
  'fs.e': ({ player, params }) => {
    // An id that is not activated throws, which also takes back the marks already cleared in this
    // request.
    for (const cId of params.ints('cIds')) costumeOf(player, cId).new = 0
    return {}
  },

  /** A costume's time is over. What passes with time has passed before any request is answered. */
  'fs.d': () => ({}),
} satisfies Routes

/**
 * The check of sex applies to activating and mending too, as those routes also come through here.
 */
function rowFor({ i }: Player, id: number): FashionRow {
  const row = fashion[id]
  if (!row) throw new Refusal(Status.failed, '时装不存在')
  if (!isMadeFor(row, i.sex)) throw new Refusal(Status.failed, '当前性别不符，无法穿戴')
  return row
}

function costumeOf({ fashions }: Player, id: number): FashionRecord {
  const costume = fashions.find(({ cId }) => cId === id)
  if (!costume) throw new Refusal(Status.failed, '时装未激活')
  return costume
}

/**
 * Has to stay a hoisted function, since playerHas above uses it while the module loads. Both now
 * and expire are in seconds, and a costume without expire is kept. Returning early when nothing is
 * over avoids rewriting the player's lists for no change.
 */
function dropExpired(player: Player, now: number): void {
  const over = player.fashions.filter(({ expire }) => expire && expire <= now).map(({ cId }) => cId)
  if (!over.length) return
  player.fashions = player.fashions.filter(({ cId }) => !over.includes(cId))
  player.i.fashion = player.i.fashion.map((cId) => (over.includes(cId) ? 0 : cId))
}

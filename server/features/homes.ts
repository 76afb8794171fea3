import { SKILL_MAX } from '../../game/shared/growth/cards'
import { partnerExpItem } from '../../game/shared/growth/ids'
import { booty } from '../../game/shared/growth/rows/booty'
import { fashion } from '../../game/shared/growth/rows/fashion'
import { headIcon, titleNew } from '../../game/shared/growth/rows/honours'
import { item } from '../../game/shared/growth/rows/item'
import { shenbingSkin } from '../../game/shared/growth/rows/shenbingSkin'
import { token } from '../../game/shared/growth/rows/token'
import { uniqueSkinSkill } from '../../game/shared/growth/rows/uniqueSkinSkill'
import { ItemType } from '../../game/shared/itemKinds'
import { parsePrizes } from '../../game/shared/prizes'
import { PropId } from '../../game/shared/propIds'
import { addAmount, hasPlace } from '../world/amounts'
import type { Player } from '../world/player'
import { type Arrival, became } from './arrival'
import { meet, unmetOf } from './partners'
import { arriveChips, arriveTreasure } from './treasures'

type Home = (player: Player, id: number, num: number) => Arrival | undefined

const homes: Record<number, Home | undefined> = {
  [ItemType.card]: arriveCard,
  [ItemType.qizhen]: (player, id, num) => (booty[id] ? arriveTreasure : arriveChips)(player, id, num),
  [ItemType.token]: arriveToken,
  [ItemType.title]: arriveTitle,
  [ItemType.displayItem]: arriveTrophy,
  [ItemType.autoUseLoveItem]: arriveKeepsake,
}

/** Puts things where they belong. `gifts`, and what they were changed into, are still to be given. */
export function arrive(player: Player, id: number, num: number): Arrival | undefined {
  const home = homes[item[id]?.type ?? 0] ?? arriveInBag
  return home(player, id, num)
}

/** Another one of what the player wears mends the first. */
function arriveInBag(player: Player, id: number, num: number): Arrival | undefined {
  const skin = player.armSkins.find((held) => held.id === id)
  const costume = player.fashions.find(({ cId }) => cId === id)
  const manual = player.cardEsos.find((held) => held.id === id)
  if (!skin && !costume && !manual) {
    addAmount(player, id, num)
    return undefined
  }
  const toNum = num * (shenbingSkin[id] ?? fashion[id] ?? uniqueSkinSkill[id])!.count
  if (skin) skin.du += toNum
  if (costume) costume.durability += toNum
  if (manual) manual.durability += toNum
  // What was lent stays so much longer.
  if (costume?.expire) costume.expire += fashion[id]!.time! * num
  return { tranNum: num, toNum }
}

/** What a card is worth that no martial art takes now, for each of its qualities. */
const COINS_OF_CARD = 4
const EXP_OF_CARD = 100

function arriveCard(player: Player, id: number, num: number): Arrival | undefined {
  if (hasPlace(player, id)) {
    addAmount(player, id, num)
    return undefined
  }
  const { quality } = item[id]!
  const art = player.i.cards[Math.floor(id / 100) % 10]!
  return art.lv >= SKILL_MAX
    ? became(num, PropId.exp, EXP_OF_CARD * quality * num)
    : became(num, PropId.bc, COINS_OF_CARD * quality * num)
}

function arriveToken(player: Player, id: number, num: number): undefined {
  const { durable } = token[id]!
  if (hasPlace(player, id)) addAmount(player, id, durable * num)
  else player.tokenList.push({ cId: id, du: durable * num, use: 0 })
  if (!player.tokenObtained.includes(id)) player.tokenObtained.push(id)
}

function arriveTitle({ titleList }: Player, id: number): undefined {
  const title = titleList.find(({ cId }) => cId === id)
  if (title) title.get = 1
  else titleList.push({ cId: id, use: 0, get: 1, need: [] })
}

/** So many of what teaches her each further keepsake is worth. */
const NOTES_OF_KEEPSAKE = 5

/** Whose keepsake it is joins the player with the first. */
function arriveKeepsake(player: Player, id: number, num: number): Arrival {
  const cId = Number(item[id]!.value)
  const notes = partnerExpItem(cId)
  const stranger = unmetOf(player).find((partner) => partner.cId === cId)
  if (!stranger) return became(num, notes, NOTES_OF_KEEPSAKE * num)
  meet(stranger)
  return { isNew: 1, gifts: [{ propId: notes, num: NOTES_OF_KEEPSAKE * (num - 1) }] }
}

/** Frames for the player's head, and things that stand for a deed: together they make a title. */
function arriveTrophy(player: Player, id: number, num: number): Arrival | undefined {
  if (headIcon[id]) {
    if (!player.showList.some(({ cId }) => cId === id)) player.showList.push({ cId: id })
    return undefined
  }
  addAmount(player, id, num)
  for (const title of player.titleList) {
    const { need = '', reward = '' } = titleNew[title.cId] ?? {}
    const pieces = need.split('~').map(Number)
    if (title.get || !pieces.includes(id) || title.need.includes(id)) continue
    title.need.push(id)
    if (title.need.length < pieces.length) continue
    title.get = 1
    return { gifts: parsePrizes(reward) }
  }
  return undefined
}

import { privilegeCard } from '../../game/shared/offers/rows/cards'
import { Agenda } from '../world/agenda'
import { playerHas } from '../world/player'
import { hearOfPlayers } from '../world/presence'

declare module '../world/player' {
  interface Player {
    /** Today a card was recommended. */
    wasOfferedCard: boolean
  }
}

declare module '../world/agenda' {
  interface Due {
    /** A player has been here long enough to be told of the cards. */
    cardOffer: { uId: number }
  }
}

const FROM_LEVEL = 20
/** Whoever only looks in is left alone. */
const AFTER = 2400

playerHas(() => ({ wasOfferedCard: false }), { day: () => ({ wasOfferedCard: false }) })

// Like all that comes by itself it follows the calendar.
hearOfPlayers(({ world, clock }, { i: { uId }, wasOfferedCard }, isHere) => {
  world.agenda.cancel('cardOffer', (data) => data.uId === uId)
  if (isHere && world.followsCalendar && !wasOfferedCard)
    world.agenda.at(clock.seconds + AFTER, 'cardOffer', { uId })
})

/** The month's card, and while that runs the year's. */
Agenda.on('cardOffer', ({ uId }, { world, clock, push }) => {
  const player = world.players.get(uId)
  if (!player || !world.online.has(uId) || player.i.lv < FROM_LEVEL) return
  const card = Object.values(privilegeCard).find(({ key }) => player.i[key].time <= clock.seconds)
  if (!card) return
  player.wasOfferedCard = true
  push(uId, 'push.ad', { rechargeId: card.id })
})

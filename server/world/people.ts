import { monsters } from '../../game/shared/world/monsters'
import { sectPeople } from '../../game/shared/world/sects'
import { playerCard } from './cards'
import { grow } from './grow'
import { newPlayer } from './player'
import { settle } from './settle'

interface Somebody {
  name: string
  icon: number
  lv?: number
  sex?: number
  group?: number
}

/** The page of somebody of the tables, who is what players of his level usually are. */
export function personCard(id: number) {
  const row: Somebody | undefined = sectPeople.find((person) => person.id === id) ?? monsters[id]
  if (!row?.lv) return undefined
  const { name, icon, lv, sex = 1, group = 0 } = row
  const person = newPlayer({ account: '', uId: id, sId: 0, name, sex, gm: false, now: 0 })
  person.i.group = group
  grow(person, lv)
  person.i.group = group
  if (!group) person.i.pos = 0
  settle(person)
  const card = playerCard(person)
  // A picture in place of a face that was put together.
  return { ...card, i: { ...card.i, icon, skin: undefined } }
}

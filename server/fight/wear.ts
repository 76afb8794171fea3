/*
 * Takes durability off a player's blade and clothes for the blows passed in. Both wear functions
 * lower the player's own item and the fighter's figure together and add the new value to the news
 * beside the blow. At zero the item comes off and the fighter is grown again without it.
 */
import type { FightLog } from '../../game/shared/fight'
import { shenbingSkin } from '../../game/shared/growth/rows/shenbingSkin'
import { growFighter } from './fighters'
import type { Body } from './place'
import type { Scene } from './scene'

/** So many blows cost clothes one point of durability. */
const BLOWS = 20

/** Some blades drink from every kill, and wear out by it. */
export function wearBlade(scene: Scene, fighter: Body, log: FightLog): void {
  const { player, armSkin } = fighter
  const loss = shenbingSkin[player!.i.armSkin]?.killMoster
  const worn = player!.armSkins.find(({ id }) => id === player!.i.armSkin)
  if (!loss || !worn || !armSkin) return
  armSkin.du = worn.du = Math.max(0, Number(worn.du) - loss)
  scene.news.addOwn(fighter, log, { du: armSkin.du })
  if (armSkin.du) return
  player!.i.armSkin = 0
  fallOff(scene, fighter, { armSkin: { id: 0, du: 0 } })
}

export function wearClothes(scene: Scene, fighter: Body, log: FightLog): void {
  const { player, own, fashion } = fighter
  // The count goes on only while something is worn in this slot. A count of 19 returns here, 20
  // leaves no remainder and costs a point.
  if (!fashion?.[2] || ++own.blowsTaken % BLOWS) return
  const worn = player!.fashions.find(({ cId }) => cId === fashion[2])
  if (!worn) return
  fighter.fdu = worn.durability = Math.max(0, worn.durability - 1)
  scene.news.addOwn(fighter, log, { fdu: worn.durability })
  if (worn.durability) return
  player!.i.fashion[2] = 0
  fallOff(scene, fighter, { fashion: [...player!.i.fashion] })
}

/** The client tells the player what he has lost. */
function fallOff(scene: Scene, fighter: Body, fields: Partial<Body>): void {
  // Must come first: hp and maxHp below are read from the fighter as he is without the item.
  growFighter(fighter, fighter.player!)
  scene.change(fighter, { ...fields, hp: fighter.hp, maxHp: fighter.maxHp, drop: 1 })
  fighter.drop = undefined
}

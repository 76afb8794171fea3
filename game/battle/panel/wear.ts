import { put } from '../../../framework/runtime/events'
import { getUserField } from '../../core/player/userField'
import { ArmSkinModel } from '../../models/arm/armSkinModel'
import type { PlayedLog } from '../fighter'
import type { FightPanel } from './fightPanel'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    current_armSkinDu_change: true
    /** Clothes, and what is left of them. */
    my_fashion_change: true
  }
}

/** The clothes among what the player wears. */
const clothes = 2

/** Blows wear down the skin of the weapon that deals them and the clothes of whom they strike. */
export function tellWear({ my, _myId }: FightPanel, { fId, tId, du = 0, fdu = 0 }: PlayedLog): void {
  if (!my) return
  if (fId === _myId && du > 0) {
    const skin = ArmSkinModel.getSkinModelById(getUserField('armSkin'))?.p
    if (skin) skin.du = du
    put('current_armSkinDu_change')
  }
  const worn = getUserField('fashion')
  if (tId !== _myId || fdu <= 0 || !worn) return
  my.onUpdateFDu(fdu)
  if (worn[clothes]) put('my_fashion_change', worn[clothes], fdu)
}

import { getCache } from '../../../framework/data/cache'
import { put } from '../../../framework/runtime/events'
import { getGameSetValue, setGameSetValue } from '../../core/player/gameSet'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    food_bag_change: true
  }
}

/** What a cooked dish is kept for. Only free ones can be eaten. */
export enum BanquetInviteState {
  DEFAULT = 0,
  PREPARING = 1,
  PERSON = 2,
  REJECT = 3,
  TIMEOUT = 4,
}

export interface CookedDish {
  id: number
  /** Its kind. */
  fId: number
  hp: number
  status: BanquetInviteState
}

/** A place to cook at, and when its dish is done. */
export interface CookingPit {
  id: number
  finishTime: number
}

export const getCookedList = (): CookedDish[] => getCache('Food.getCookedList', 'l', [])
export const getFoodList = (): CookingPit[] => getCache('Food.getList', 'l', [])

const setting = 'foodBagRed'

/** Whether there are dishes that the player has not looked at yet. */
export const isFoodBagRed = (): boolean => getGameSetValue(setting) === 1

export function setFoodBagRed(flag: boolean): void {
  setGameSetValue(setting, flag ? 1 : 0)
  put('food_bag_change')
}

import { put } from '../../framework/runtime/events'
import { getBlock } from '../core/net/getBlock'
import { getGameSetValue, setGameSetValue } from '../core/player/gameSet'
import { getUserField } from '../core/player/userField'
import { store, storedList } from '../core/util/stored'
import type { CookedDish, CookingDish, EatenDish } from '../shared/food'
import { FoodService } from './foodService'

declare module '../../framework/runtime/events' {
  interface BusEvents {
    food_bag_change: true
    eatfood_red_change: true
  }
}

export const getCookedList = (): CookedDish[] => getBlock('Food.getCookedList')?.l ?? []
export const getFoodList = (): CookingDish[] => getBlock('Food.getList')?.l ?? []

/** All that the player has eaten, which is asked for when it is first wanted. */
export const getEatenList = (): Promise<EatenDish[]> => FoodService.reqGetEatenList()

/** Whether the player may cook at the n-th place; the first one is 1. */
export const isCookSlotOpen = (n: number): boolean => n <= getUserField('cookNum')

const setting = 'foodBagRed'

/** Whether there are dishes that the player has not looked at yet. */
export const isFoodBagRed = (): boolean => getGameSetValue(setting) === 1

export function setFoodBagRed(flag: boolean): void {
  setGameSetValue(setting, flag ? 1 : 0)
  put('food_bag_change')
}

const seenSetting = 'cookingFirstAddRed'

/** Dishes that the player has seen over their fires, of those that were there then. */
export const getSeenCooking = (): unknown[] => storedList(seenSetting)

export function noteSeenCooking(): void {
  const seen = getSeenCooking()
  const cooking = getFoodList().map(({ id }) => id)
  if (cooking.every((id) => seen.includes(id))) return
  // Every dish has a number of its own: those that are done never come back.
  store(seenSetting, cooking)
  put('eatfood_red_change')
}

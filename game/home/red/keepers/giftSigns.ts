import { onSessionEnd } from '../../../core/session/onSessionEnd'

const unseen = () => ({ dailyGift_red: false, weeklyGift_red: false, monthlyGift_red: false })

/** Which pages of free gifts the player has opened; the recharge shop sets it and puts "gift_red_update". */
export const commonGiftSign = unseen()

onSessionEnd(() => Object.assign(commonGiftSign, unseen()))

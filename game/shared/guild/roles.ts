/** A lower number is a higher rank. Below the leader one player each helps to run the guild; all others are members. */
export type Role = 1 | 2 | 3 | 7

export const LEADER = 1
export const DEPUTY = 2
export const ELDER = 3
export const MEMBER = 7

export const isManaging = (role: number): boolean => role > 0 && role <= ELDER

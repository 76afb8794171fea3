/** Which talent "one of these" means for a player. */
export const randomTalent = (uId: number): number => (uId % 6) + 1

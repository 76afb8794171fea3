/** The first three of a ranking have pictures of their own; all others, and who has no place, share the fourth. */
const MEDALS = 3

export const hasMedal = (rank: number): boolean => rank >= 1 && rank <= MEDALS
export const plateOf = (rank: number): number => (hasMedal(rank) ? rank : MEDALS + 1)

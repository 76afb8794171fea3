/** A storey of the tower has so many floors, or stages. */
export const STAGES = 10
export const LAST_FLOOR = 2000
/** From this floor on each day brings a reward, twice: the second time for a price. */
export const FIRST_SWEEP = 20
export const SWEEPS = 2
export const SWEEP_PRICE = 300

/** Within its storey, from 1 on. */
export const stageOf = (floor: number): number => floor % STAGES || STAGES

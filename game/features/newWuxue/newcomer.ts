import { getUserField } from '../../core/player/userField'

/** Until this quest players are new, and counted apart. */
export const isNewcomer = (): boolean => (getUserField('mainTask')?.id ?? 0) < 12

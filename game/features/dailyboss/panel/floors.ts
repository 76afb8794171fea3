declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** To one of the maps, by its floor; and back to the list. */
    worldboss_enter_select: true
    worldboss_exit_select: true
  }
}

/** The map of the guild's bosses; those of the day have the numbers of their kinds. */
export const GUILD_FLOOR = 999

export const groupOf = (floor: number): string => `worldboss_group_${floor}`

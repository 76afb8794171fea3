/** By which the pages of the player's data lead to each other. */
export const InfoViewEvents = {
  show_other_contrast_view: 'show_other_contrast_view',
  show_other_total_view: 'show_other_total_view',
  show_contrast_wuxue_view: 'show_contrast_wuxue_view',
  show_contras_role_view: 'show_other_role_view',
  show_contras_relation_view: 'show_contras_relation_view',
  show_contras_equip_view: 'show_contras_equip_view',
  show_contras_arm_view: 'show_contras_arm_view',
  show_contras_pill_view: 'show_contras_pill_view',
  show_contras_booty_view: 'show_contras_booty_view',
} as const

/**
 * Taken from the values of the constant, not from its keys, so a new entry there becomes a bus
 * event with no further edit.
 */
type InfoEvent = (typeof InfoViewEvents)[keyof typeof InfoViewEvents]

declare module '../../../framework/runtime/events' {
  // Merging into the bus's own interface is what lets put and on accept these names.
  interface BusEvents extends Record<InfoEvent, true> {}
}

/** With less than this share of his health nobody should begin a fight. */
export const LASTING_HEALTH = 0.4

/** Colours of words: the first ones on dark grounds, their deep forms on paper. */

/** What is good, enough, or one's own. */
export const GREEN = 0x58b431
export const DEEP_GREEN = 0x016b08
/** What is missing, over, or somebody's who fights the player. */
export const RED = 0xd24734
export const DEEP_RED = 0x803926
/** All other words. */
export const CREAM = 0xfff8e8
export const BROWN = 0x573c3b
export const INK = 0x2e241c

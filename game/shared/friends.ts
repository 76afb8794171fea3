/** Of friends, and of those who are blocked. */
export const MOST_FRIENDS = 100

/** What becomes of applications. Who answers all of them names none. */
export const Answer = { accept: 1, acceptAll: 2, refuse: 3, refuseAll: 4 } as const

/** Before the names of those who have their password from this game, and not from a publisher. */
export const OWN = 'vandok:'

export const isOwnAccount = (id: string): boolean => id.startsWith(OWN)

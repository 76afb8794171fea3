/** The longest texts that a guild has. */
export const guildTexts = { name: 6, declaration: 30, contactInfo: 25, notice: 45 }

/** Texts with links and markup would be taken apart by them, and so would addresses. */
export const notInGuildNames = /[@<%]/

export const GUILD_FLAGS = 6
export const FOUNDING_LEVEL = 22
/** In diamonds. */
export const FOUNDING_COST = 300
export const RENAMING_COST = 100

/** Nobody else can apply until some are answered. */
export const MOST_APPLICATIONS = 30

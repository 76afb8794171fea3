import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const root = fileURLToPath(new URL('../../', import.meta.url))

/** What people write. */
export const sources = join(root, 'game/resource')
/** Rows that the game server needs too. */
export const shared = join(root, 'game/shared')
export const artSources = join(sources, 'art')
export const artFolder = join(root, 'tools/art')

/** What comes of it. */
export const cache = join(root, '.cache')
export const artCache = join(cache, 'art')
export const output = join(cache, 'resource')
/** What a finished build ships: packed, under names that change with the content. */
export const releaseOutput = join(cache, 'release')

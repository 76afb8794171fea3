import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const root = fileURLToPath(new URL('../../', import.meta.url))

/** Where skins lie beside their views. */
export const game = join(root, 'game')
/** What else people write. */
export const sources = join(game, 'resource')
export const artSources = join(sources, 'art')
export const artFolder = join(root, 'tools/art')

/** What comes of it. */
export const cache = join(root, '.cache')
export const artCache = join(cache, 'art')
export const output = join(cache, 'resource')
/** What a finished build ships: packed, under names that change with the content. */
export const releaseOutput = join(cache, 'release')

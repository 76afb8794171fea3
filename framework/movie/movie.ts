import { resources } from '../../engine/resource/resourceManager'
import { type Pool, pool } from '../runtime/pool'
import { DBFaseMovie } from './dbFaseMovie'
import { DBMovie } from './dbMovie'
import { FakeDBMovie } from './fakeDBMovie'
import { MovieClip } from './movieClip'
import { type MoviePlayer, POOL_GROUP_KEY, POOL_USE_KEY, recycle } from './moviePlayer'
import { isAddress, skeletonSource } from './skeletonSources'
import { skeletons } from './skeletons'

type MovieType = new () => MoviePlayer

const isSkeleton = (name: string) => name.includes('_ske_json') || name.includes('_ske.json')

/** Makes the player that fits a resource name. Its members may be replaced. */
export const Movie = {
  POOL_USE_KEY,
  POOL_GROUP_KEY,

  create(name: string, usePool = false): MoviePlayer {
    if (!usePool) {
      const player = new (Movie.getMovieTypeByName(name) ?? unknown(name))()
      player.init(name)
      return player
    }
    const player = Movie.getPool(name).get(name)
    player[POOL_USE_KEY] = true
    player[POOL_GROUP_KEY] = name
    return player
  },

  /** Resolves when a skeleton can play at once, and also when it never will. */
  async preload(name: string): Promise<void> {
    if (!isSkeleton(name) || Movie.fakeDB(name)) return
    const source = skeletonSource(name)
    await source.prepare().catch((error) => skeletons.reportOnce(source.armatureName, error))
  },

  getPool(name: string): Pool<MoviePlayer> {
    return pool(Movie.getMovieTypeByName(name) ?? unknown(name), name)
  },

  recycle,

  getMovieTypeByName(name: string): MovieType | null {
    if (name.includes('_dbmv')) return DBFaseMovie
    if (isSkeleton(name)) return Movie.fakeDB(name) ? FakeDBMovie : DBMovie
    return name.includes('_json') ? MovieClip : null
  },

  /** Which skeletons get the placeholder: those that are not there, since whole scenes wait for the end of a movie. */
  fakeDB(name: string): boolean {
    return !isAddress(name) && !resources.knows(name)
  },
}

function unknown(name: string): MovieType {
  console.error(`"${name}" names no movie`)
  return FakeDBMovie
}

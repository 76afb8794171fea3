import type { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { pauseTweens, removeTweens, resumeTweens, tween } from '../../../engine/time/tween'
import type { UIElement } from '../../../engine/ui/uiElement'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { addMovieTo, freezeMovie, unfreezeMovie } from '../../ui/widgets/movies'

/** Milliseconds in which a cloud crosses the whole map. */
const crossing = 90_000
/** Pixels to both sides within which what moves by itself draws something. */
const reaches: Record<string, number> = { map_1: 600 }
const reach = 200

/** Clouds, cranes, boats and smoke: what moves on the map by itself. */
export class MapLife {
  private movies: { movie: MoviePlayer; x: number; reach: number }[] = []
  private clouds: DisplayObject[] = []
  private isPaused = false

  /** A cloud that has reached the end of the map begins anew at the other one, wherever that is by then. */
  constructor(private readonly map: DisplayContainer) {}

  addMovie(name: string, holder: DisplayContainer, x = 0, y = 0): void {
    const movie = addMovieTo(`${name}_ske_json`, holder)
    movie.x = x
    movie.y = y
    movie.play('1')
    const place = holder.toGlobal(x, y)
    this.movies.push({ movie, x: this.map.toLocal(place.x, place.y).x, reach: reaches[name] ?? reach })
    if (this.isPaused) freezeMovie(movie)
  }

  addClouds(layer: DisplayContainer): void {
    for (const cloud of layer.children as UIElement[]) {
      this.clouds.push(cloud)
      // Or the whole map would be measured anew with every step.
      cloud.includeInLayout = false
      const left = Math.max(0, 1 - cloud.x / this.map.width)
      this.drift(cloud, crossing * left)
      if (this.isPaused) pauseTweens(cloud)
    }
  }

  private drift(cloud: DisplayObject, ms = crossing): void {
    tween(cloud)
      .to({ x: this.map.width }, ms)
      .call(() => {
        cloud.x = -cloud.width
        this.drift(cloud)
      })
  }

  /** Leaves undrawn what lies out of the window. */
  cull(left: number, right: number): void {
    for (const { movie, x, reach } of this.movies) movie.visible = x + reach > left && x - reach < right
  }

  pause(): void {
    this.isPaused = true
    for (const { movie } of this.movies) freezeMovie(movie)
    for (const cloud of this.clouds) pauseTweens(cloud)
  }

  resume(): void {
    this.isPaused = false
    for (const { movie } of this.movies) unfreezeMovie(movie)
    for (const cloud of this.clouds) resumeTweens(cloud)
  }

  dispose(): void {
    for (const { movie } of this.movies) movie.dispose()
    for (const cloud of this.clouds) removeTweens(cloud)
    this.movies = []
    this.clouds = []
  }
}

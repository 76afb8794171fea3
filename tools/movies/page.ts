/*
 * Shows movies in the browser as sheets of still frames. Loading the page creates the stage and
 * reads the resource list, and only then sets window.showMovie, so its presence tells that the
 * page is ready. Calls share one stage and clear it first, so each has to settle before the next
 * begins.
 */
import { DisplayContainer } from '../../engine/display/displayContainer'
import { Rect } from '../../engine/display/geometry'
import { Stage } from '../../engine/display/stage'
import '../../engine/resource/pictureTypes'
import { resources } from '../../engine/resource/resourceManager'
import { Label } from '../../engine/text/label'
import { DBMovie } from '../../framework/movie/dbMovie'
import { Movie } from '../../framework/movie/movie'
import { display } from '../../framework/runtime/display'

declare global {
  interface Window {
    showMovie?: (name: string) => Promise<void>
  }
}

const COLUMNS = 5
const SIZE = 750 / COLUMNS
const ROW = 180
const root = '/resource/'
const stage = await Stage.create({ host: document.getElementById('game')!, background: 0x4b443c })
display.stage = stage
await resources.loadConfig(`${root}default.res.json`, root)

/** Each animation of the movie as a row of frames, scaled to fit. */
window.showMovie = async (name) => {
  stage.removeChildren()
  const resource = `${name}_ske_json`
  await Movie.preload(resource)
  const probe = Movie.create(resource)
  // Anything but a DBMovie with a clip gives an empty map, and the stage stays empty.
  const animations = (probe instanceof DBMovie && probe.getMc()?.rig.actions) || new Map<string, never>()
  let y = 0
  for (const { name: animation, duration, times } of animations.values()) {
    const title = stage.addChild(new Label())
    title.size = 18
    title.text = `${name} "${animation}": ${duration} frames, ${times || 'endless'}`
    title.y = y
    for (let i = 0; i < COLUMNS; i++) {
      const cell = stage.addChild(new DisplayContainer())
      // The window begins at -75 both ways, which puts the movie's origin near its middle.
      cell.scrollRect = new Rect(-SIZE / 2, -SIZE / 2, SIZE - 4, SIZE - 4)
      cell.x = i * SIZE
      cell.y = y + 24
      const movie = cell.addChild(Movie.create(resource))
      // Takes the middle of each fifth: of 50 frames these are 5, 15, 25, 35 and 45.
      movie.gotoAndStop(animation, ((i + 0.5) / COLUMNS) * duration)
      await new Promise((done) => setTimeout(done))
      const { width, height } = movie.getBounds()
      // Only ever shrinks: a longer side of 300 gives 0.5, one of 100 stays at 1.
      movie.scaleX = movie.scaleY = Math.min(1, SIZE / Math.max(width, height, 1))
    }
    y += ROW
  }
  probe.dispose()
  await new Promise((done) => setTimeout(done, 200))
}

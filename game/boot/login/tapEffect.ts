/*
 * Plays a short animation where the player taps the stage and announces the tap as `stage_click`.
 * Further calls add no second listener.
 */
import { TouchEvent } from '../../../engine/display/touch'
import { Movie } from '../../../framework/movie/movie'
import { display } from '../../../framework/runtime/display'
import { put } from '../../../framework/runtime/events'
import { functions } from '../../../framework/runtime/functions'

/** A small burst under the finger at every tap. Once for the page. */
export const installTapEffect = functions.once(() => {
  const { stage } = display
  stage.addEventListener(TouchEvent.TAP, ({ stageX, stageY }: TouchEvent) => {
    const burst = Movie.create('tap_ske_json', true)
    burst.frameRate = 36
    // The burst lies right under the finger and would otherwise catch the next tap meant for what
    // is below.
    burst.touchEnabled = burst.touchChildren = false
    burst.x = stageX
    burst.y = stageY
    stage.addChild(burst)
    burst.play('1', 1)
    put('stage_click')
  })
})

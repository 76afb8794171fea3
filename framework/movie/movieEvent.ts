/*
 * Names the events players dispatch; frameLabel is filled in only for label events.
 */
import { Event } from '../../engine/events/event'

/** What every movie player reports. */
export class MovieEvent extends Event {
  static readonly FRAME_LABEL = 'Frame_Label'
  static override readonly LOOP_COMPLETE = 'Loop_Complete'
  static override readonly COMPLETE = 'Complete'
  frameLabel: string | undefined
}

import { registerGlobal } from '../../core/util/registerGlobal'
import { CommonBottomFight } from './commonBottomFight'
import { DelayComponent } from './delayComponent'
import { DelayImage } from './delayImage'
import { GameScroller } from './gameScroller'
import { LazyImage } from './lazyImage'

/** Layouts and late bundles find these by their names. */
for (const [name, widget] of Object.entries({
  CommonBottomFight,
  DelayComponent,
  DelayImage,
  GameScroller,
  LazyImage,
}))
  registerGlobal(name, widget)

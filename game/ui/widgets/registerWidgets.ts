import { registerGlobal } from '../../core/util/registerGlobal'
import { BloodProgress } from './bloodProgress'
import { CommonBottomFight } from './commonBottomFight'
import { DelayComponent } from './delayComponent'
import { DelayImage } from './delayImage'
import { GameScroller } from './gameScroller'
import { LazyImage } from './lazyImage'
import { NumberComp } from './numberComp'

/** Layouts and late bundles find these by their names. */
for (const [name, widget] of Object.entries({
  BloodProgress,
  CommonBottomFight,
  DelayComponent,
  DelayImage,
  GameScroller,
  LazyImage,
  NumberComp,
}))
  registerGlobal(name, widget)

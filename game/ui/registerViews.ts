import { Image } from '../../engine/ui/image'
import { registerGlobal } from '../core/util/registerGlobal'
import { FlyPropItem } from './items/flyPropItem'
import { PropertyRowItem } from './items/propertyRowItem'
import { PaperPropItem, PropItem } from './items/propItem'
import { PropItemComp } from './items/propItemComp'
import { PropStarItem } from './items/propStarItem'
import { Layer } from './layers/layer'
import { CloudLoadingView } from './loading/cloudLoadingView'
import { FunUnlockPanel } from './notice/funUnlockPanel'
import { CommonRoleComp } from './people/commonRoleComp'
import { FacePicture } from './people/facePicture'
import { HeadItemComp } from './people/headItem'
import { CommonRewardPanel } from './rewards/commonRewardPanel'
import { CoinItem } from './shop/coinItem'
import { CoinListItem } from './shop/coinListItem'
import { ModuleBehavior } from './views/moduleBehavior'
import { DailyBossItem } from './widgets/dailyBossItem'
import { FastList } from './widgets/fastList'
import './rankBar/commonActivityRankBar'
import './views/helpBox'
import './widgets/circleProgress'
import './widgets/lingLongGeComp'
import './widgets/movieView'
import './widgets/noticeImage'
import './widgets/progressBar'
import './widgets/scaleGroup'
import './widgets/titleComp'
import './widgets/weeklyTaskProgress'

/** A picture behind a whole screen, under the name that layouts have for it. */
class OverHFullImage extends Image {}

/**
 * Shared views that layouts, late bundles and lower layers find by their names (`findClass`). They come with the home; what
 * the start needs already stands in `widgets/registerWidgets.ts`.
 */
const views = {
  CommonRewardPanel,
  CommonRoleComp,
  CloudLoadingView,
  CoinItem,
  CoinListItem,
  DailyBossItem,
  FacePicture,
  FastList,
  FlyPropItem,
  HeadItemComp,
  FunUnlockPanel,
  Layer,
  ModuleBehavior,
  OverHFullImage,
  PaperPropItem,
  PropertyRowItem,
  PropItem,
  PropItemComp,
  PropStarItem,
}

for (const [name, view] of Object.entries(views)) registerGlobal(name, view)

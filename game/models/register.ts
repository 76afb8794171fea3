/**
 * Models file themselves when they load. All of them do before any view watches their blocks: it would hear of a change
 * first and read the former list.
 */
import '../core/items/propModel'
import './armBookModel'
import './armSkinModel'
import './equipPropModel'
import './fashionModel'
import './headIconModel'
import './knightOrderModel'
import './mijiModel'
import './newWuxueModel'
import './partnerModel'
import './rankDataCache'
import './rushTop/rushTopManager'
import './takePillModel'
import './tasks/achievementModel'
import './tasks/periodTasks'
import './tasks/sevenDayBoxes'
import './tasks/sevenDayTasks'
import './titleModel'
import './tokenItemModel'
import './wuxueMasterModel'

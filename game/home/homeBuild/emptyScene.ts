import { getConfig } from '../../../framework/data/tables'
import { singleton } from '../../../framework/runtime/singleton'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { OpenQuestionManager } from '../../boot/platforms/openQuestions'
import { funOpen } from '../../core/gates/funOpen'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { cachedRequest } from '../../core/net/requests'
import { guideOpeners } from '../../core/openers/guideOpeners'
import { openerPorts } from '../../core/openers/openerPorts'
import { isGuideDone } from '../../core/player/guideProgress'
import { showFunGuideOnce } from '../../core/player/guides'
import { FunKey } from '../../shared/funKey'
import { MissionBossList } from '../../world/bosses/missionBossList'
import { PowerChangeView } from '../bars/powerChangeView'
import { SystemInfoView } from '../bars/systemInfoView'

/** Stands until the player's first real scene does, and asks for what the bars and badges around it show. */
export class EmptyScene extends UIComponent {
  /** Reaches behind notch and menus. */
  readonly __fullui = 1

  constructor() {
    super()
    this.name = 'EmptyScene'
    this.skinName = 'EmptySceneSkin'
  }

  override onReady(): void {
    console.log('emptyscene enter')
    ask(cachedRequest('u.q', 'RedDot.getInfo'))
    if (funOpen.isOpen('question')) ask(cachedRequest('cm.f', 'Common.getSurveyList'))
    FunUnlockManager.i.init()
    singleton(OpenQuestionManager).init()
    void PowerChangeView.i
    void SystemInfoView.Inst
    if (!isGuideDone() && openerPorts.findBundle('guide')) ask(guideOpeners.openGuide(-1))
    showFunGuideOnce(FunKey.tujian, false)
    ask(MissionBossList.i.req(sectMissions()))
    ask(cachedRequest('tk.m', 'Achieve.getList'))
  }
}

/** Nobody waits for these answers, and whoever needs one that did not come asks again. */
const ask = (answer: Promise<unknown>) => void answer.catch(() => {})

/** Where the fields of each sect begin. */
function sectMissions(): number[] {
  const sects = Object.values(getConfig('group_json') ?? {})
  return sects
    .filter(({ id }) => id > 0)
    .map(({ map }) => getConfig('mission_region_json', map)?.missionId[0]?.missionId)
    .filter((id) => id !== undefined)
}

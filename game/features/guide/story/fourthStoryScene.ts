/*
 * Plays a story scene in which three background layers slide by different distances in the same
 * time, which gives the city its depth. The base class runs the steps in order. The last one
 * reports the end before the cover comes up, so whoever opened the scene can work behind it until
 * it is gone.
 */
import { resources } from '../../../../engine/resource/resourceManager'
import { Ease } from '../../../../engine/time/ease'
import type { Group } from '../../../../engine/ui/group'
import { getConfig } from '../../../../framework/data/tables'
import { playBgm } from '../../../core/audio/music'
import type { TalkRole } from '../../../ui/guideTalk/guideTalkView'
import type { CommonRoleComp } from '../../../ui/people/commonRoleComp'
import { ended } from './storyScene'
import { TopStoryScene } from './topStoryScene'

const passerBy = 32
const swingOut = Ease.elasticOutWith(1, 1)

/** Awake in the city, whose streets pass by: the near ones quicker than the far ones. */
export class FourthStoryScene extends TopStoryScene {
  declare grp_bg_1: Group
  declare grp_bg_2: Group
  declare grp_bg_3: Group
  declare img_role: CommonRoleComp

  protected readonly steps = [
    () => ended(this.fade(this.rect_1, 0, 1000).wait(300)),
    this.say(4),
    () => this.lookRound(),
    this.say(5, 7),
    () => this.walk(),
    () => this.leave(),
  ]

  constructor(talks: string[], roles: TalkRole[], done: () => void) {
    super(talks, roles, done, 'FullJuqingFourthSkin')
  }

  protected prepare(): void {
    playBgm('bgm_city_mp3')
    this.img_role.setRoleData(getConfig('npc_json', passerBy)!)
  }

  override onExit(): void {
    super.onExit()
    resources.destroy('juqing4')
  }

  private lookRound(): Promise<void> {
    const step = (layer: Group, way: number) =>
      this.move(layer).to({ x: layer.x - way }, 1500, Ease.quadInOut)
    step(this.grp_bg_3, 450)
    step(this.grp_bg_2, 360)
    return ended(step(this.grp_bg_1, 300))
  }

  private walk(): Promise<void> {
    // Both distances count from where the layer stands after lookRound: the nearest goes 4650 to
    // the left, then 1300 more to reach 5950.
    const pass = (layer: Group, near: number, far: number) => {
      const { x } = layer
      return this.move(layer)
        .to({ x: x - near }, 3750, Ease.quartIn)
        .to({ x: x - far }, 2250, swingOut)
    }
    // The layers keep about the same ratio as in lookRound, 1.5 to 1.2 to 1: 4650 / 3100 = 1.5 and
    // 3720 / 3100 = 1.2.
    pass(this.grp_bg_3, 4650, 5950)
    pass(this.grp_bg_2, 3720, 4760)
    return ended(pass(this.grp_bg_1, 3100, 3967).wait(300))
  }

  /** The home is built while it grows dark. */
  private leave(): Promise<void> {
    this.tellEnd()
    return ended(this.fade(this.rect_1, 1, 1000).wait(300))
  }
}

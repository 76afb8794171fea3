import type { Disposable } from '../../../framework/runtime/disposable'
import { isResGroupFree, markResGroupUse, releaseFeatureRes } from '../../ui/memory/resourceRelease'

const group = 'arm'
const large = [
  'bg_arm_preciousness_mask_png',
  'bg_arm_god_bg_jpg',
  'img_arm_god_mask_png',
  'bg_arm_preciousness_bg_jpg',
  'box_arm_preciousness_top_png',
]

/** The panel and the boxes of this feature open without each other, and show the same pictures: the last one frees them. */
export function useArmPictures(): Disposable {
  markResGroupUse(group)
  return {
    dispose() {
      markResGroupUse(group, false)
      if (isResGroupFree(group)) releaseFeatureRes(group, large, ['weapon_bg_effect_ske_json'])
    },
  }
}

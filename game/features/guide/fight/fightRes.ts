import { resources } from '../../../../engine/resource/resourceManager'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'

const movie = 'skill_devill_1'
const sounds = ['skill1_mp3', 'skill2_mp3']
const group = 'guide_skill_mv'

/** The scene before the fight loads what will be seen and heard in it. */
export function loadFight2Res(): void {
  resources.defineGroup(group, [`${movie}_ske_json`, `${movie}_tex_png`, `${movie}_tex_json`])
  void resources.loadGroup(group).catch(console.warn)
  for (const name of [...sounds, 'battlescene_1_jpg']) void resources.load(name).catch(console.warn)
}

export function destoryFight2Res(): void {
  releaseFeatureRes('', [], [movie])
  for (const sound of sounds) resources.destroy(sound)
}

import type { Image } from '../../../engine/ui/image'

const flags = 6

/** Guilds choose one of a few flags. */
export function setGuildFlag(image: Image, flag = 1): void {
  image.source = `img_flag_1_${flag >= 1 && flag <= flags ? flag : 1}_png`
}

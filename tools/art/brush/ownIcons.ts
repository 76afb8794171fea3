/**
 * Things of this world that the icon set lacks, as paths 512 wide. Outlines run clockwise, holes the other way round.
 */
const circle = (x: number, y: number, radius: number, hole = false) =>
  `M${x} ${y - radius}a${radius} ${radius} 0 1 ${hole ? 0 : 1} 0 ${radius * 2}a${radius} ${radius} 0 1 ${hole ? 0 : 1} 0 ${-radius * 2}z`
/**
 * Going right before down is clockwise where y grows downwards, so this adds solid area. `box(246,
 * 340, 20, 44)` spans y 340 to 384, where the next path of `jade-disc` begins.
 */
const box = (x: number, y: number, width: number, height: number) =>
  `M${x} ${y}h${width}v${height}h${-width}z`
/**
 * Goes down before right, so its turn cancels that of the outline around it under the canvas's
 * default nonzero fill. It must lie inside a solid: on bare ground it would be filled like a box.
 */
const slot = (x: number, y: number, width: number, height: number) =>
  `M${x} ${y}v${height}h${width}v${-height}z`

/**
 * `iconPath` looks here before the icon set, so a name used here hides the set's own. Nested turns
 * add up: in `copper-coin` the sum is 1 between radius 214 and 178, 0 down to 162, then 1 again,
 * and 0 within the slots.
 */
export const OWN_ICONS: Record<string, string> = {
  'copper-coin': [
    circle(256, 256, 214),
    circle(256, 256, 178, true),
    circle(256, 256, 162),
    slot(198, 198, 116, 116),
    slot(236, 118, 40, 46),
    slot(236, 348, 40, 46),
    slot(118, 236, 46, 40),
    slot(348, 236, 46, 40),
  ].join(''),
  ingot:
    'M30 190C60 140 124 146 158 188C204 116 308 116 354 188C388 146 452 140 482 190C476 310 404 392 256 392C108 392 36 310 30 190z' +
    'M104 262C162 318 350 318 408 262L418 236C352 292 160 292 94 236z',
  elixir: [
    circle(256, 166, 94),
    circle(158, 336, 94),
    circle(354, 336, 94),
    circle(226, 134, 20, true),
    circle(128, 304, 20, true),
    circle(324, 304, 20, true),
  ].join(''),
  gourd:
    'M228 40h56v44c52 18 62 90 18 130c98 30 134 124 98 194c-36 74-252 74-288 0c-36-70 0-164 98-194c-44-40-34-112 18-130z' +
    slot(190, 216, 132, 18) +
    slot(216, 82, 80, 12),
  'jade-disc': [
    circle(256, 186, 150),
    circle(256, 186, 112, true),
    circle(256, 186, 98),
    circle(256, 186, 46, true),
    box(246, 340, 20, 44),
    'M222 384h68l18 104h-104z',
    slot(244, 402, 8, 86),
    slot(262, 402, 8, 86),
  ].join(''),
  plaque:
    'M256 26l104 62v322l-104 76l-104-76v-322z' +
    circle(256, 92, 18, true) +
    'M176 134v264l80 58l80-58v-264zM190 148h132v242l-66 48l-66-48z',
  talisman:
    'M150 22h212v468l-30-18l-26 18l-50-18l-50 18l-26-18l-30 18z' +
    slot(168, 48, 176, 10) +
    slot(168, 432, 176, 10),
  invitation: box(56, 120, 400, 272) + slot(76, 140, 360, 10) + slot(76, 362, 360, 10),
}

/** Every easing maps 0..1 to progress. */
export type EaseFunction = (t: number) => number

const powIn =
  (power: number): EaseFunction =>
  (t) =>
    t ** power

/** The same curve seen from its end. */
const out =
  (ease: EaseFunction): EaseFunction =>
  (t) =>
    1 - ease(1 - t)

/**
 * The halves meet only if ease(1) is 1. With powIn(2), 0.25 gives 0.125, 0.5 gives 0.5 and 0.75
 * gives 0.875.
 */
const inOut =
  (ease: EaseFunction): EaseFunction =>
  (t) =>
    t < 0.5 ? ease(t * 2) / 2 : 1 - ease(2 - t * 2) / 2

/**
 * Stays below 0 until t reaches overshoot / (overshoot + 1): 1.70158 dips to about -0.1 first, so
 * users must bear values outside 0..1.
 */
const backIn =
  (overshoot: number): EaseFunction =>
  (t) =>
    t * t * ((overshoot + 1) * t - overshoot)

/**
 * The clamp keeps a t slightly above 1 from giving NaN.
 */
const circIn: EaseFunction = (t) => 1 - Math.sqrt(Math.max(0, 1 - t * t))
const sineIn: EaseFunction = (t) => 1 - Math.cos((t * Math.PI) / 2)

/**
 * Four pieces of one parabola that meet at 1: 7.5625 is 2.75 squared, and the dips between reach
 * 0.75, 0.9375 and 0.984375.
 */
const bounceOut: EaseFunction = (t) => {
  if (t < 1 / 2.75) return 7.5625 * t * t
  if (t < 2 / 2.75) return 7.5625 * (t - 1.5 / 2.75) ** 2 + 0.75
  if (t < 2.5 / 2.75) return 7.5625 * (t - 2.25 / 2.75) ** 2 + 0.9375
  return 7.5625 * (t - 2.625 / 2.75) ** 2 + 0.984375
}
const bounceIn = out(bounceOut)

function elasticOut(amplitude: number, period: number): EaseFunction {
  // An amplitude between 0 and 1 would make asin give NaN.
  const height = Math.max(1, amplitude)
  // Moves the wave so that it cancels the added 1 at t = 0; amplitude 1 and period 0.3 give 0.075.
  const shift = (period / (2 * Math.PI)) * Math.asin(1 / height)
  return (t) =>
    t <= 0 || t >= 1
      ? Math.max(0, Math.min(1, t))
      : height * 2 ** (-10 * t) * Math.sin(((t - shift) * 2 * Math.PI) / period) + 1
}
const elasticIn = out(elasticOut(1, 0.3))

export const Ease = {
  linear: ((t) => t) as EaseFunction,
  quadIn: powIn(2),
  quadOut: out(powIn(2)),
  quadInOut: inOut(powIn(2)),
  cubicIn: powIn(3),
  cubicOut: out(powIn(3)),
  cubicInOut: inOut(powIn(3)),
  quartIn: powIn(4),
  quartOut: out(powIn(4)),
  quartInOut: inOut(powIn(4)),
  quintIn: powIn(5),
  quintOut: out(powIn(5)),
  quintInOut: inOut(powIn(5)),
  sineIn,
  sineOut: out(sineIn),
  sineInOut: inOut(sineIn),
  circIn,
  circOut: out(circIn),
  circInOut: inOut(circIn),
  backIn: backIn(1.70158),
  backOut: out(backIn(1.70158)),
  backInOut: inOut(backIn(1.70158 * 1.525)),
  bounceIn,
  bounceOut,
  bounceInOut: inOut(bounceIn),
  elasticIn,
  elasticOut: elasticOut(1, 0.3),
  elasticInOut: inOut(out(elasticOut(1, 0.45))),
  powIn,
  // Makes an easing, as powIn does: powOut(2) is the curve of quadOut.
  powOut: (power: number): EaseFunction => out(powIn(power)),
  powInOut: (power: number): EaseFunction => inOut(powIn(power)),
  elasticOutWith: elasticOut,
}

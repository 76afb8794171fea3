/** Every easing maps 0..1 to progress. */
export type EaseFunction = (t: number) => number

export declare const Ease: Record<
  | 'linear'
  | 'quadIn'
  | 'quadOut'
  | 'quadInOut'
  | 'cubicIn'
  | 'cubicOut'
  | 'cubicInOut'
  | 'quartIn'
  | 'quartOut'
  | 'quartInOut'
  | 'quintIn'
  | 'quintOut'
  | 'quintInOut'
  | 'sineIn'
  | 'sineOut'
  | 'sineInOut'
  | 'circIn'
  | 'circOut'
  | 'circInOut'
  | 'backIn'
  | 'backOut'
  | 'backInOut'
  | 'bounceIn'
  | 'bounceOut'
  | 'bounceInOut'
  | 'elasticIn'
  | 'elasticOut'
  | 'elasticInOut',
  EaseFunction
> & {
  powIn(power: number): EaseFunction
  powOut(power: number): EaseFunction
  powInOut(power: number): EaseFunction
  elasticOutWith(amplitude: number, period: number): EaseFunction
}

export interface TweenOptions {
  /** The whole chain again and again. */
  loop?: boolean
  /** After every step of progress. */
  onChange?: (this: any) => void
  ctx?: unknown
}

/** Start values are read when a step begins; it ends exactly on the end values. Real time, standing still while the page is hidden. */
export declare class Tween {
  to(props: Record<string, number>, ms: number, ease?: EaseFunction): this
  wait(ms: number): this
  call(fn: (...args: any[]) => unknown, ctx?: unknown, args?: unknown[]): this
  set(props: Record<string, unknown>): this
  pause(): this
  resume(): this
  stop(): void
  readonly running: boolean
}

/** Several tweens may run on one object side by side. The target may be any object. */
export declare function tween(target: object, options?: TweenOptions): Tween
/** Cancels everything planned for the target, waits and calls too, and leaves its values where they are. */
export declare function removeTweens(target: object): void
export declare function pauseTweens(target: object): void
export declare function resumeTweens(target: object): void
export declare function hasTweens(target: object): boolean
/** For leak checks. */
export declare function activeTweenCount(): number

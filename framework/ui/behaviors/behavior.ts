export enum BehaviorPhase {
  none = 0,
  enter = 1,
  exit = 2,
}

/** What a view carries with it and what acts while the view is on the stage. Any record will do. */
export interface Behavior {
  phase?: BehaviorPhase
  name?: string
  readonly type?: string
  enter?(view: any): unknown
  exit?(view: any): unknown
}

export class BaseBehavior implements Behavior {
  phase = BehaviorPhase.none
  /** For the behaviour's own users. */
  isDone = false
  name?: string

  get type(): string {
    return 'unknown'
  }

  enter(_component: any): void {}
  exit(_component: any): void {}

  done(): void {
    this.isDone = true
  }

  /** Follows a dotted path from the root; null when a step is missing. */
  getComponent(root: any, path: string): any {
    if (!path) return root ?? null
    return path.split('.').reduce((each, name) => each?.[name], root) ?? null
  }
}

import { onSessionEnd } from '../../core/session/onSessionEnd'
import { login } from './state'

let current: LoginRun | null = null

/**
 * One pass of the login. A restart or another pass makes it stand still for good at the step it waits in: what a player
 * had begun must not go on behind the next one.
 */
export class LoginRun {
  static begin(): LoginRun {
    current = new LoginRun()
    return current
  }

  get isCurrent(): boolean {
    return current === this
  }

  wait<T>(step: Promise<T>): Promise<T> {
    return new Promise((resolve, reject) => {
      step.then(
        (value) => this.isCurrent && resolve(value),
        (error) => this.isCurrent && reject(error),
      )
    })
  }

  /** A step whose failure has a name in the reports. */
  async guard<T>(failure: number, step: () => Promise<T>): Promise<T> {
    login.errType = failure
    const value = await this.wait(step())
    login.errType = -1
    return value
  }
}

// From the first moment of a restart on: what it has closed already must not be opened again.
onSessionEnd(() => {
  current = null
})

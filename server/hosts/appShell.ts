/*
 * Answers a page that talks to a surrounding app through named text messages. `call` records each
 * message, looks its name up in the table of answers and hands the result to whatever callback was
 * registered under that name plus "Done". Credentials are held in memory only, so a page load
 * empties them.
 */
import { ask } from './dialog'

type Callback = (text: string) => void

/** Plays the app around the page: answers what the game asks it, each under the name of the question with "Done". */
export class AppShell {
  readonly told: { name: string; text: string }[] = []
  private readonly callbacks = new Map<string, Callback>()
  private readonly passwords = new Map<string, string>()

  constructor(
    readonly os: string,
    readonly launchOptions: Record<string, string>,
  ) {}

  private readonly answers: Record<string, (text: string) => unknown> = {
    getLanguage: () => this.launchOptions.language || 'zh-Hant',
    playVideo: (path) => ask(path, '看完').then(() => ''),
    copy: () => '1',
    exitGame: () => ask('游戏已退出', '重新进入').then(() => location.reload()),
    readCredential: (account) => this.passwords.get(account) ?? '',
    storeCredential: (text) => {
      const { account, password } = JSON.parse(text)
      this.passwords.set(account, password)
    },
    removeCredential: (account) => this.passwords.delete(account),
  }

  call(name: string, text: string): void {
    this.told.push({ name, text })
    if (name === 'nativeUpdateRes') this.reportUpdate()
    const answer = this.answers[name]
    // `Promise.resolve` gives plain and awaited answers one path, so the callback runs after
    // `call` has returned: `copy` leads to `copyDone` with "1". A name without an answer is only
    // recorded.
    if (answer) void Promise.resolve(answer(text)).then((result) => this.callBack(`${name}Done`, result))
  }

  addCallback(name: string, fn: Callback): void {
    this.callbacks.set(name, fn)
  }

  /** The phone's back key and the like. */
  callBack(name: string, text: unknown): void {
    // Callbacks take text, so a missing result arrives as an empty string and the boolean of
    // `removeCredential` as "true" or "false".
    this.callbacks.get(name)?.(String(text ?? ''))
  }

  private reportUpdate(): void {
    const done = { totalSize: 0, doneSize: 0, totalFileNum: 0, doneFileNum: 0, failFileNum: 0 }
    // The timeout lets `call` return before progress is told.
    setTimeout(() => this.callBack('nativeUpdateResProgress', JSON.stringify(done)))
  }
}

import { createHash, randomBytes, type ScryptOptions, scrypt, timingSafeEqual } from 'node:crypto'
import { promisify } from 'node:util'
import { DAY } from '../../game/shared/time'
import { Refusal, Status } from '../refusal'
import { OWN } from './ownAccounts'
import { TrackedMap } from './tracked'

export interface Account {
  /** Unique over all kinds of login: "vandok:name", "tulvern:token". */
  id: string
  salt?: string
  passwordHash?: string
  gm?: boolean
  /** What the player has of a mini-game runtime's currency. */
  balance?: number
}

/** A login that was proven; the client shows its hash when it enters an area. */
export interface LoginSession {
  /** The hash itself is not kept, only what it can be known by again. */
  digest: string
  account: string
  until: number
}

const NAME_LENGTH = 64
/** Of what names a publisher's user no more is kept as it is. */
const MOST_OF_USER = 200
/** Logins of one account that hold at the same time: the oldest goes first. */
const MOST_SESSIONS = 20
/** Accounts without a hero, and proofs of a password: whoever makes up more pushes out the oldest. */
const MOST_STRANGERS = 2000

/**
 * Accounts of the user centre and the logins opened with them. Of passwords and session hashes only
 * digests are kept, of tokens nothing beyond this run.
 */
export class Accounts {
  readonly all = new TrackedMap<string, Account>()
  private readonly tokens = new Map<string, string>()
  /** Since they came in this run nobody has entered an area by them. */
  private readonly strangers = new Set<string>()
  readonly sessions = new Map<string, LoginSession>()

  constructor(private readonly seconds: () => number) {}

  async register(name: string, password: string): Promise<Account> {
    if (!name || name.length > NAME_LENGTH) throw new Refusal(Status.badAccount, '账号名不可用')
    const id = OWN + name
    const checkFree = () => {
      if (this.all.has(id)) throw new Refusal(Status.nameTaken, '账号已被注册')
    }
    checkFree()
    const salt = randomBytes(16).toString('hex')
    const passwordHash = await hashed(password, salt)
    // Somebody else may have come with it meanwhile.
    checkFree()
    return this.add({ id, salt, passwordHash })
  }

  private add(account: Account): Account {
    const { id } = account
    this.all.set(id, account)
    this.strangers.add(id)
    const oldest = beyond(this.strangers)
    // What somebody has paid stays.
    if (oldest && !this.all.get(oldest)?.balance) this.all.delete(oldest)
    return this.all.get(id)!
  }

  /** It has a hero now. */
  settle({ id }: Account): void {
    this.strangers.delete(id)
  }

  /**
   * Proves name and password and gives a token for the login centre. A name nobody has yet is registered:
   * whoever opens the page plays with the first name and password that come to mind.
   */
  async login(name: string, password: string): Promise<string> {
    const id = OWN + name
    if (!this.all.has(id))
      await this.register(name, password).catch((error) => {
        // Who asks twice at once has it by now.
        if (!this.all.has(id)) throw error
      })
    const account = this.all.get(id)!
    if (!(await matches(password, account))) throw new Refusal(Status.wrongPassword, '用户名或密码错误')
    const token = randomBytes(16).toString('hex')
    this.tokens.set(token, account.id)
    beyond(this.tokens)
    return token
  }

  byToken(token: string): Account | undefined {
    return this.all.get(this.tokens.get(token) ?? '')
  }

  /** The account behind a publisher's login, which has no password here. */
  foreign(kind: string, user: string, gm = false): Account {
    // Anybody may come with one, and it is kept with each login.
    const id = `${kind}:${user.length > MOST_OF_USER ? digestOf(user) : user}`
    return this.all.get(id) ?? this.add({ id, ...(gm && { gm }) })
  }

  openSession(account: Account): string {
    const now = this.seconds()
    const own: string[] = []
    for (const [digest, session] of this.sessions)
      if (session.until < now || !this.all.has(session.account)) this.sessions.delete(digest)
      else if (session.account === account.id) own.push(digest)
    if (own.length >= MOST_SESSIONS) this.sessions.delete(own[0]!)
    const hash = randomBytes(16).toString('hex')
    const digest = digestOf(hash)
    this.sessions.set(digest, { digest, account: account.id, until: now + DAY })
    return hash
  }

  bySession(hash: string): Account | undefined {
    const session = this.sessions.get(digestOf(hash))
    return session && session.until >= this.seconds() ? this.all.get(session.account) : undefined
  }

  /** No login opened so far holds any longer. */
  endSessions(): void {
    this.sessions.clear()
    this.tokens.clear()
  }
}

/** Takes the oldest out where there are too many. */
function beyond(held: Set<string> | Map<string, string>): string | undefined {
  if (held.size <= MOST_STRANGERS) return undefined
  const [oldest] = held.keys()
  held.delete(oldest!)
  return oldest
}

function digestOf(hash: string): string {
  return createHash('sha256').update(hash).digest('hex')
}

const hash = promisify<string, string, number, ScryptOptions, Buffer>(scrypt)

/** On another thread: it takes as long as a hundred requests. */
const hashed = async (password: string, salt: string): Promise<string> =>
  (await hash(password, salt, 32, { N: 4096 })).toString('hex')

async function matches(password: string, { salt, passwordHash }: Account): Promise<boolean> {
  if (!salt || !passwordHash) return false
  return timingSafeEqual(Buffer.from(await hashed(password, salt), 'hex'), Buffer.from(passwordHash, 'hex'))
}

import type { Envelope } from '../../../framework/net/request'
import type { Blocks, Parts, Seen, Served } from '../../../server/routes'
import type { WonRow } from '../../shared/tables'
import type { ActivityRecord } from '../../shared/userRecord'

type FieldOf<A> = A extends unknown ? keyof A : never

/** Of answers that differ, each lacks what only the others have. */
type EachOf<A, Field extends PropertyKey = FieldOf<A>> = A extends unknown
  ? A & { [Name in Exclude<Field, keyof A>]?: undefined }
  : never

type ValueOf<A, Field extends PropertyKey> = A extends { [Name in Field]?: infer Value } ? Value : never

/** A row of which nobody can say which of several it is: it may have the fields of each. */
export type AnyOf<A> = { [Name in FieldOf<A>]?: ValueOf<A, Name> }

type Told<A> = A extends keyof Served ? NonNullable<Served[A]> : A extends string ? unknown : A

/**
 * What the server answers, read from its own code by the route's name: `AnswerTo<'ml.a'>`. A route that is made at run time
 * says nothing, so the answer itself stands in its place: `socketRequest<Letters>(route)`.
 */
export type AnswerTo<A> = Envelope & EachOf<Told<A>>

export type RouteName = keyof Served

/** A text that is only known at run time, or one of which the type of its answer is given. */
type Untold<A> = string extends A ? string : A extends string ? RouteName : string

/** A route's name. One that no route of the server has is a fault. */
export type Asked<A> = (A & RouteName) | (A extends RouteName ? never : Untold<A>)

type CrossLists = Told<'cr.a'>['l']

/** What lies on cross servers: all of it says where, bosses also how they are. */
export type CrossPlace = Extract<CrossLists, unknown[]>[number]
export type CrossBoss = Exclude<CrossLists, unknown[]>[string]

/** The routes whose answers have these fields, for requests that one of several goes to. */
export type RouteWith<Fields> = {
  [Name in keyof Served]: AnswerTo<Name> extends Fields ? Name : never
}[keyof Served]

/** Those that answer what was won. */
export type RewardRoute = RouteWith<{ awards: WonRow[] }>

/** An activity's round, with what the player has done in it. What is only reckoned may come later. */
export type RoundOf<Id extends string> = ActivityRecord &
  (Id extends keyof Parts ? Parts[Id] : unknown) &
  (Id extends keyof Seen ? Partial<Seen[Id]> : unknown)

/** What the client keeps, by the keys of its cache. */
export type Block<Key extends keyof Blocks> = EachOf<Blocks[Key]>

export type BlockKey = keyof Blocks

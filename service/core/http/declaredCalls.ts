import type { BodyOf, Declared, Method, PathNames, QueryOf, ReplyOf } from '@/api/calls'
import { Reply } from './reply'

/* What a route's handler gets and must return, derived from the call's declaration in src/api. */

/** The keys of every member of a union. */
type KeysOf<T> = T extends object ? keyof T & string : never

/** The declared fields of a request. Their values still have to be checked. */
export type Fields<T> = Record<KeysOf<T>, unknown>

/** For helpers that read a part of the request: `call: TeacherCall & WithParams<'id'>`. */
export type WithParams<Name extends string> = { params: Record<Name, string> }
export type WithBody<T> = { body: Fields<T> }
export type WithQuery<T> = { query: Partial<Record<KeysOf<T>, string>> }

export type RequestOf<M extends Method, P extends string> = WithParams<PathNames<P>> &
  WithBody<BodyOf<Declared<M, P>>> &
  WithQuery<QueryOf<Declared<M, P>>>

type Data<Call> = Call extends { reply: Blob } ? Reply : ReplyOf<Call>

export type ResultOf<M extends Method, P extends string> =
  | Data<Declared<M, P>>
  | Promise<Data<Declared<M, P>>>

/**
 * Refuses a result with fields that the declaration lacks, and names them. Assignability alone
 * would let a misspelt optional field through.
 */
export type OnlyDeclaredFields<M extends Method, P extends string, Result> = Refuse<
  ExtraFields<Awaited<Result>, Data<Declared<M, P>>>
>

type Refuse<Extra> = [Extra] extends [never] ? unknown : { undeclaredReplyField: Extra }

/** The depth limit ends the search in recursive types. */
type ExtraFields<Sent, Wanted, Depth extends 0[] = []> = unknown extends Wanted
  ? never
  : Depth['length'] extends 8
    ? never
    : Sent extends readonly (infer Item)[]
      ? ExtraFields<Item, ItemOf<Wanted>, [...Depth, 0]>
      : Sent extends Reply
        ? never
        : Sent extends object
          ? ExtraInRecord<Sent, Exclude<Wanted, readonly unknown[]>, [...Depth, 0]>
          : never

type ExtraInRecord<Sent, Wanted, Depth extends 0[]> = {
  [Key in keyof Sent & string]: Sent[Key] extends undefined
    ? never
    : Key extends KeysOf<Wanted>
      ? ExtraFields<Sent[Key], FieldOf<Wanted, Key>, Depth>
      : Key
}[keyof Sent & string]

type ItemOf<T> = T extends readonly (infer Item)[] ? Item : never
type FieldOf<T, Key> = T extends object ? T[Key & keyof T] : never

/**
 * Every call of the service, by method and path. Each api file adds its own:
 *
 *     declare module '@/api/calls' {
 *       interface Calls {
 *         'POST /user/record/info/updateName/:id': { again: 'same'; body: { name: string } }
 *       }
 *     }
 *
 * - `again`: what it does when it is sent again, because the reply to the first got lost. Only a GET
 *   that just reads leaves it out.
 * - `body`: the JSON body, if there is one.
 * - `query`: the query values of a GET.
 * - `reply`: the envelope's `data`; `Blob` for a file that comes without an envelope. Left out or
 *   `void` when the reply carries nothing.
 *
 * `apiClient` and the local service's `route` are both checked against these declarations.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface Calls {}

/** The word for `again`. */
export type Repetition =
  /** Changes nothing, or writes a text anew that nobody keeps. */
  | 'reads'
  /** The result is the same. */
  | 'same'
  /** The service refuses it, or answers with the record that is there. */
  | 'refused'
  /** Adds or spends something each time: the caller says what to tell when the reply gets lost. */
  | 'adds'

export type Method = 'GET' | 'POST' | 'PUT' | 'DELETE'

/** The declared paths of a method. */
export type Path<M extends Method> = Paths[M]

/** A table, so that the compiler filters the calls once for each method, not once for each use. */
type Paths = { [M in Method]: WithoutMethod<M, keyof Calls> }
type WithoutMethod<M extends Method, Name> = Name extends `${M} ${infer P}` ? P : never

export type Declared<M extends Method, P extends string> = Lookup<`${M} ${P}`>

type Lookup<Name> = Name extends keyof Calls ? Calls[Name] : never

export type BodyOf<Call> = Call extends { body: infer Body } ? Body : undefined
export type QueryOf<Call> = Call extends { query: infer Query } ? Query : undefined
export type ReplyOf<Call> = Call extends { reply: infer Reply } ? Reply : void

/** 'id' | 'type' for '/revoke/:id/:type'. */
export type PathNames<P extends string> = P extends `${string}/:${infer Rest}`
  ? Rest extends `${infer Name}/${infer Tail}`
    ? Name | PathNames<`/${Tail}`>
    : Rest
  : never

/**
 * What each page exchanges with the page that opened it: `sends` and `receives` map a message's name
 * to its payload, `void` for none. The key is the page's path, because pages use the same name for
 * different payloads. An area declares its pages in its own `messages.ts`:
 *
 *   declare module '@/platform/pages/messages' {
 *     interface PageMessages {
 *       'pages/notes/edit': { sends: { saved: Note }; receives: { startWith: Note } }
 *     }
 *   }
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface PageMessages {}

/** The messages of a page in one direction; for several pages, a union of their maps. */
type Messages<Path, Direction extends 'sends' | 'receives'> = Path extends keyof PageMessages
  ? PageMessages[Path] extends Record<Direction, infer Declared>
    ? Declared
    : object
  : object

/** An address without its leading slash and its query. A plain `string` names no page. */
type PathOf<Address> = Address extends `/${infer Path}?${string}`
  ? Path
  : Address extends `/${infer Path}`
    ? Path
    : ''

// Where the other end may be one of several pages, a listener takes what any of them sends, and a
// message must suit them all.
type AnyName<Maps> = Maps extends unknown ? keyof Maps & string : never
type AnyPayload<Maps, Name extends string> = Maps extends Record<Name, infer Data> ? Data : never
type CommonPayload<Maps, Name extends keyof Maps> = (
  Maps extends unknown ? (data: Maps[Name]) => void : never
) extends (data: infer Data) => void
  ? Data
  : never

/** One end of the message channel between a page and its opener. */
export interface TypedChannel<Outgoing, Incoming> {
  /** Returns whether there is a listener; otherwise the message is buffered until there is one. */
  emit<Name extends keyof Outgoing & string>(
    name: Name,
    ...data: Outgoing[Name] extends void ? [] : [data: CommonPayload<Outgoing, Name>]
  ): boolean
  on<Name extends AnyName<Incoming>>(
    name: Name,
    handler: (data: AnyPayload<Incoming, Name>) => void,
  ): void
}

export type ChannelToOpener<Path> = TypedChannel<
  Messages<Path, 'sends'>,
  Messages<Path, 'receives'>
>

export type ChannelToPage<Address> = TypedChannel<
  Messages<PathOf<Address>, 'receives'>,
  Messages<PathOf<Address>, 'sends'>
>

type Listeners<Maps> = [AnyName<Maps>] extends [never]
  ? Record<string, never>
  : { [Name in AnyName<Maps>]?: (data: AnyPayload<Maps, Name>) => void }

/** The opener's listeners for what the page at this address sends. */
export type PageListeners<Address> = Listeners<Messages<PathOf<Address>, 'sends'>>

/** The payload of one message that a page sends, for a listener that is written on its own. */
export type PageMessage<
  Path extends keyof PageMessages,
  Name extends AnyName<Messages<Path, 'sends'>>,
> = AnyPayload<Messages<Path, 'sends'>, Name>

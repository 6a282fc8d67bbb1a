import type { Address } from '@/api/request'

/** The app's endpoint tables; a new file of them is one more line. */
type Exported =
  | Members<typeof import('@/api/endpoints/admin')>
  | Members<typeof import('@/api/endpoints/car')>
  | Members<typeof import('@/api/endpoints/carBoss')>
  | Members<typeof import('@/api/endpoints/carHailing')>
  | Members<typeof import('@/api/endpoints/common')>
  | Members<typeof import('@/api/endpoints/digMachine')>
  | Members<typeof import('@/api/endpoints/diggerBoss')>
  | Members<typeof import('@/api/endpoints/driver')>
  | Members<typeof import('@/api/endpoints/muckplace')>
  | Members<typeof import('@/api/endpoints/mucktype')>
  | Members<typeof import('@/api/endpoints/oil')>
  | Members<typeof import('@/api/endpoints/order')>
  | Members<typeof import('@/api/endpoints/place')>
  | Members<typeof import('@/api/endpoints/placeBoss')>
  | Members<typeof import('@/api/endpoints/placeTicket')>
  | Members<typeof import('@/api/endpoints/project')>
  | Members<typeof import('@/api/endpoints/services')>
  | Members<typeof import('@/api/endpoints/siteBoss')>
  | Members<typeof import('@/api/endpoints/user')>
  | Members<typeof import('@/api/endpoints/ware')>
  | Members<typeof import('@/api/endpoints/wareAdmin')>
  | Members<typeof import('@/api/endpoints/wareBoss')>

type Members<Table> = Table extends unknown ? Table[keyof Table] : never

type Described<Line> =
  Line extends Address<infer Path extends string, infer Server>
    ? Line extends (record: infer Sent) => Promise<infer Body>
      ? string extends Path
        ? never
        : { server: Server; path: Path; sent: Sent; body: Body }
      : never
    : never

/** An endpoint that a table wraps in a function counts when it is exported itself. */
type Line = Described<Exported | Members<Exported>>

/** Path → the lines of the app's tables that call it. */
export type Contract<Server> = { [One in Line as One['server'] extends Server ? One['path'] : never]: One }

type KeysOf<Union> = Union extends unknown ? keyof Union : never
type At<Union, Key> = Union extends unknown ? (Key extends keyof Union ? Union[Key] : undefined) : never

/** The fields of all these records; one that some of them lack may be undefined. */
export type Merged<Union> = { [Key in KeysOf<Union>]: At<Union, Key> }

type RowOf<Union> = Union extends readonly (infer Row)[] ? Row : never
type RecordOf<Union> = Exclude<Extract<Union, object>, readonly unknown[]>
type Field<Union, Key> = Union extends unknown ? Union[(Key | `${Key & number}`) & keyof Union] : never

/**
 * The names in an answer, at any depth, that the app doesn't know: TypeScript lets them pass in what a
 * function returns. A record that has all of the app's fields may have more, as the world's records do.
 */
export type Misspelt<Given, Wanted, Depth extends 0[] = []> = Depth['length'] extends 9
  ? never
  : Given extends readonly (infer Row)[]
    ? Misspelt<Row, RowOf<Wanted>, [...Depth, 0]>
    : Given extends object
      ? [RecordOf<Wanted>] extends [never]
        ? never
        : | Strangers<Given, RecordOf<Wanted>>
          | Members<{
              [Key in keyof Given]-?: Misspelt<Given[Key], Field<RecordOf<Wanted>, Key>, [...Depth, 0]>
            }>
      : never

type HasAll<Given, Wanted> = Wanted extends unknown
  ? keyof Wanted extends keyof Given
    ? true
    : never
  : never

type Strangers<Given, Wanted> =
  string extends KeysOf<Wanted>
    ? never
    : [HasAll<Given, Wanted>] extends [never]
      ? Exclude<keyof Given, KeysOf<Wanted>>
      : never

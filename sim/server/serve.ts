import type { Person } from '../data/people.ts'
import type { World } from '../world.ts'
import type { Contract, Merged, Misspelt } from './contract.ts'
import type { Reply } from './reply.ts'

/**
 * Answers a path: with the `data` of a successful reply, or with a whole `Reply`.
 * `user` is who sent the request; a request without a token comes from nobody.
 */
type Answer<Fields, Result = unknown> = (world: World, fields: Fields, user?: Person) => Result

/** Where the app's table names no field of a request, the answer may declare them itself. */
type OpenAnswer<Result> = { answer(world: World, fields: object, user?: Person): Result }['answer']

interface Line {
  sent: unknown
  body: { data: unknown }
}

type Result<Body extends Line['body']> = Body extends (infer Row)[]
  ? Reply<Row[]>
  : Body['data'] | Reply<Partial<Body>> | null | void

type Table<Lines> = {
  [Path in keyof Lines]?: Lines[Path] extends Line
    ? [keyof Merged<Lines[Path]['sent']>] extends [never]
      ? OpenAnswer<Result<Lines[Path]['body']>>
      : Answer<Merged<Lines[Path]['sent']>, Result<Lines[Path]['body']>>
    : never
}

type BodyOf<Result> = Result extends Reply<infer Body> ? Body : { data: Result }
type Faultless<Names> = [Names] extends [never] ? unknown : { 'the app knows no such field': Names }

type Checked<Answers, Lines> = {
  [Path in keyof Answers]: Path extends keyof Lines
    ? [Answers[Path], Lines[Path]] extends [Answer<never, infer Result>, { body: infer Body }]
      ? Faultless<Misspelt<BodyOf<Result>, Body>>
      : unknown
    : 'the app calls no such path on this server'
}

type Main = Contract<undefined>

/** What the app sends to a path of the main server. In a GET request every value arrives as a text. */
export type Sent<Path extends keyof Main> = Merged<Main[Path]['sent']>

/** The three servers of the app, and what each answers. */
export const servers: Record<string, Map<string, OpenAnswer<unknown>>> = {
  api: new Map(),
  ware: new Map(),
  info: new Map(),
}

function add(server: string, answers: object) {
  for (const [path, answer] of Object.entries(answers)) {
    if (servers[server].has(path.trim())) throw new Error(`${path} is answered twice in sim/endpoints/`)
    servers[server].set(path.trim(), answer)
  }
}

const serving =
  <Lines>(server: string) =>
  <Answers extends Table<Lines>>(answers: Answers & NoInfer<Checked<Answers, Lines>>) =>
    add(server, answers)

/** Lets the main server answer: `serve({ '/api/path': (world, { projectId }) => … })`. */
export const serve = serving<Main>('api')
export const serveYard = serving<Contract<'ware_API'>>('ware')
export const serveInfo = serving<Contract<'info_API'>>('info')

/** For what the native app itself sends to the main server, which is in no table of the app. */
export const serveNativeApp = (answers: Record<`/native/${string}`, Answer<never>>) => add('api', answers)

import type { Person } from '../data/people.ts'
import type { World } from '../world.ts'

/** The fields of a request; an endpoint that takes lists or records says so itself. */
export type Fields = Record<string, string | number | undefined>

/**
 * Answers a path: with the `data` of a successful reply, or with a whole `reply`.
 * `user` is who sent the request; a request without a token comes from nobody.
 */
type Endpoint = { answer(world: World, fields: Fields, user?: Person): unknown }['answer']

/** A new endpoint is one line: `'/api/path': (world, { projectId }) => …`. */
export type Endpoints = Record<string, Endpoint>

/** For requests that hold lists or records: `taking<{ ids: number[] }>((world, { ids }) => …)`. */
export const taking =
  <Body>(answer: (world: World, body: Body, user?: Person) => unknown): Endpoint =>
  (world, fields, user) =>
    answer(world, fields as Body, user)

/** A reply that isn't a plain success, or that holds more than `data`. */
export class Reply {
  body: { status: number; errmsg: string; data: unknown }

  constructor(body: { status?: number; errmsg?: string; data?: unknown; [member: string]: unknown }) {
    this.body = { status: 0, errmsg: '', data: null, ...body }
  }
}

export const refuse = (errmsg: string, status = -1) => new Reply({ status, errmsg })

/** The page of the rows that a request asks for. */
export function pageOf<Row>(rows: Row[], { page = 1, pageSize = 10 }: Fields) {
  const size = Number(pageSize)
  const to = Number(page) * size
  return {
    current_page: Number(page),
    last_page: Math.max(1, Math.ceil(rows.length / size)),
    total: rows.length,
    to: Math.min(to, rows.length),
    data: rows.slice(to - size, to),
  }
}

/** For endpoints that answer all rows to `isPage` 0. */
export const paged = <Row>(rows: Row[], fields: Fields) =>
  Number(fields.isPage ?? 1) === 1 ? pageOf(rows, fields) : rows

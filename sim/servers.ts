/*
 * Merges the endpoint tables into one table per server and answers requests from them. `answer`
 * reports the call to the world, lets `reply` check the token and run the endpoint, then reports
 * the same call with its reply. In the merged tables a later spread silently replaces an earlier
 * entry with the same path, so paths must be unique within a server.
 */
import { accountEndpoints, accountInfoEndpoints } from './endpoints/account.ts'
import { approvalEndpoints } from './endpoints/approvals.ts'
import { companyEndpoints } from './endpoints/companies.ts'
import { diggerEndpoints } from './endpoints/digger.ts'
import { joiningEndpoints, yardJoiningEndpoints } from './endpoints/joining.ts'
import { pendingEndpoints } from './endpoints/pending.ts'
import { phoneEndpoints } from './endpoints/phone.ts'
import { plateEndpoints } from './endpoints/plates.ts'
import { loadingEndpoints } from './endpoints/loadings.ts'
import { orderChangeEndpoints } from './endpoints/orderChanges.ts'
import { orderEndpoints } from './endpoints/orders.ts'
import { siteListEndpoints } from './endpoints/siteLists.ts'
import { siteEndpoints } from './endpoints/sites.ts'
import { siteWorkEndpoints } from './endpoints/siteWork.ts'
import { staffEndpoints, yardStaffChangeEndpoints } from './endpoints/staff.ts'
import { staffListEndpoints, yardStaffEndpoints } from './endpoints/staffLists.ts'
import { Reply, refuse, type Endpoints, type Fields } from './endpoints/table.ts'
import { statisticsEndpoints } from './endpoints/statistics.ts'
import { userEndpoints } from './endpoints/user.ts'
import { tell, type Call, type World } from './world.ts'

/** The three servers of the app, and what each answers. */
export const servers: Record<string, Endpoints> = {
  api: {
    ...userEndpoints,
    ...accountEndpoints,
    ...companyEndpoints,
    ...staffListEndpoints,
    ...joiningEndpoints,
    ...siteEndpoints,
    ...siteListEndpoints,
    ...siteWorkEndpoints,
    ...statisticsEndpoints,
    ...orderEndpoints,
    ...orderChangeEndpoints,
    ...diggerEndpoints,
    ...loadingEndpoints,
    ...staffEndpoints,
    ...approvalEndpoints,
    ...pendingEndpoints,
    ...phoneEndpoints,
    ...plateEndpoints,
  },
  ware: { ...yardStaffEndpoints, ...yardStaffChangeEndpoints, ...yardJoiningEndpoints },
  info: accountInfoEndpoints,
}

export interface ServerRequest {
  server: string
  method: string
  path: string
  data: Fields
  /** The header of that name. */
  authorization?: string
}

/**
 * Shared by all worlds, so call ids are unique within the process.
 */
let requests = 0

/**
 * Being async, it turns an endpoint's synchronous throw into a rejection, which the `catch` in
 * `answer` relies on.
 */
async function reply(world: World, { server, method, path, data, authorization }: ServerRequest) {
  const user = world.people.find((person) => authorization === `bearer ${person.token}`)
  // A request without a token passes with no user; one with an unknown token is refused before its
  // path is looked up.
  if (authorization && !user) return refuse('登录已过期', 401)
  const endpoint = servers[server][path.trim()]
  return endpoint ? endpoint(world, data, user) : refuse(`${method} ${path} is not simulated yet`, 404)
}

/** The body of a server's answer. */
export async function answer(world: World, request: ServerRequest) {
  const call: Call = { id: `server ${++requests}`, name: request.path, params: request.data }
  tell(world, { call })
  // Endpoints may throw a Reply to break off from deep inside; other errors go on to the caller.
  const result = await reply(world, request).catch((error) => {
    if (error instanceof Reply) return error
    throw error
  })
  // An endpoint that returns nothing yields `{ data: null }`.
  const { body } = result instanceof Reply ? result : new Reply({ data: result ?? null })
  // The round trip through JSON makes a copy, so later changes to the world don't alter the logged
  // reply, and undefined members drop out as they would on the wire.
  const sent: Reply['body'] = JSON.parse(JSON.stringify(body))
  tell(world, { call: { ...call, reply: sent } })
  return sent
}

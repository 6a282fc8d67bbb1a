/*
 * Keeps the choices a yard offers on its order form: materials, clients and truck types, each for
 * one direction. The two factories below serve all three lists, picking the yard's array by its
 * key. Changes go straight into the world's yards, so the list requests and the stock code see
 * them at once.
 */
import type { NewChoice } from '@/api/endpoints/wareBoss'
import { sameId, type Id } from '../../../src/utils/loose.ts'
import { directionOf } from '../../../src/utils/yard.ts'
import { newOffer } from '../../data/yards.ts'
import { refuse } from '../../server/reply.ts'
import { serveYard } from '../../server/serve.ts'
import type { World } from '../../world.ts'
import { carTypeRow, clientRow, offersOf, yardOf, yardsOf } from './world.ts'

type List = 'materials' | 'clients' | 'carTypes'

const add =
  (list: List) =>
  (world: World, { projectId, title, type }: NewChoice) => {
    const offers = yardOf(world, projectId)[list]
    // Titles are unique per direction only: the same one may stand under both in and out.
    if (offersOf(offers, directionOf(type)).some((one) => one.title === title)) throw refuse('该名称已存在')
    offers.push(newOffer(directionOf(type), title))
  }

const unbind =
  (list: List) =>
  (world: World, { id }: { id: Id }) => {
    // The request names no yard, so the offer's own id, not its itemId, has to find it.
    const yard = yardsOf(world).yards.find((one) => one[list].some((offer) => sameId(offer.id, id)))
    if (!yard) throw refuse('记录不存在')
    yard[list] = yard[list].filter((offer) => !sameId(offer.id, id))
  }

serveYard({
  '/api/material/add': add('materials'),
  '/api/material/unbind': unbind('materials'),
  '/api/client/add': add('clients'),
  '/api/client/unbind': unbind('clients'),
  '/api/client/list': (world, { projectId, inOut }) =>
    offersOf(yardOf(world, projectId).clients, directionOf(inOut)).map(clientRow),
  '/api/carType/add': add('carTypes'),
  '/api/carType/unbind': unbind('carTypes'),
  '/api/carType/list': (world, { projectId, inOut }) =>
    offersOf(yardOf(world, projectId).carTypes, directionOf(inOut)).map(carTypeRow),
})

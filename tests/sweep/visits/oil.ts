/*
 * Lists visits to the oil pages, many of which need a chosen station before they open. Old and
 * card stations have pages of their own, so each entry stores the kind that fits its page.
 */
import { Role } from '../../../src/utils/roles'
import { cardStation, oldStation } from '../../oil/atStation'
import type { Visits } from '../plan'

/**
 * Takes the place of choosing a station by hand, which a page opened directly would miss.
 */
const atOldStation = { stored: { selectedOil: oldStation } }
const atCardStation = { stored: { selectedOil: cardStation } }

/**
 * The mapped entries spread the station into each visit: fuelScanOut opens three times for order
 * 501, with type scan, serial and extra.
 */
export default {
  oilBossProjectView: atCardStation,
  oilAdminProjectView: atCardStation,
  oilStock: atCardStation,
  newOilDetail: [5201, 5204].map((id) => ({ ...atCardStation, role: Role.oilAdmin, query: { id } })),
  oilBossOldProjectView: atOldStation,
  oilAdminOldProjectView: atOldStation,
  oldOilStock: atOldStation,
  fuelScanOut: ['scan', 'serial', 'extra'].map((type) => ({ ...atOldStation, query: { type, id: 501 } })),
  abnormalOrder: atOldStation,
  createOil: [
    { query: { create: 1 }, isLocal: true },
    { query: { modify: 1 }, stored: { selectedOil: { id: 502 } } },
  ],
  priceAdjustment: { role: Role.oilBoss },
  oilDetails: [Role.oilAdmin, Role.oilBoss].map((role) => ({ role, query: { id: 5102, flag: 1 } })),
  oilOrderModify: { role: Role.oilBoss, query: { id: 5101 } },
  modifyOrder: { query: { id: 5101 }, stored: { selectedOil: { id: 501 } } },
  QRcodeOrderDetais: { role: Role.oilAdmin },
} satisfies Visits

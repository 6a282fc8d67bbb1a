/*
 * Gives the helpers of bigSite.mjs their types for use from TypeScript.
 */
import type { Page } from '@playwright/test'

export function haveOrders(
  page: Page,
  total: number,
  before?: (pageNumber: number) => unknown,
): Promise<unknown>

export function longTrack(): { lon: number; lat: number; gtm: string }[]

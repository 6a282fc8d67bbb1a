/*
 * Runs the deployed settings script in a sandbox, with edits like those a deployer makes, and
 * checks the resulting settings. The script gets a bare `window` object, on which it leaves
 * AppBaseConfig.
 */
import { readFileSync } from 'node:fs'
import { runInNewContext } from 'node:vm'
import { expect, test } from 'vitest'
import type { AppBaseConfig } from './config'

/** The settings that a deployer gets after editing some lines of the script. */
function baseConfig(...edits: [string, string][]): AppBaseConfig {
  const script = readFileSync('public/static/baseConfig.js', 'utf8')
  const window = {} as Window
  runInNewContext(
    edits.reduce((text, [line, edited]) => text.replace(line, edited), script),
    { window },
  )
  return window.AppBaseConfig
}

test.each(['test37_API', 'beforehand_API', 'online_API'])('%s has all its servers', (environment) => {
  const config = baseConfig(["ENV_TYPE = 'online_API'", `ENV_TYPE = '${environment}'`])
  const { ENV_TYPE, PRO_api, PRO_ware_api, PRO_info_api, infoUrl, pageUrl } = config
  expect(ENV_TYPE).toBe(environment)
  for (const address of [PRO_api, PRO_ware_api, PRO_info_api, infoUrl, pageUrl]) {
    // The last character must not be a slash, and a missing address fails as well.
    expect(address).toMatch(/^https:.*[^/]$/)
  }
})

test('a region has its own features', () => {
  expect(baseConfig()).toMatchObject({ isNewField: true, isNewCarSize: true, isNewPrice: true })
  expect(baseConfig(["area = 'hangzhou'", "area = ''"])).not.toHaveProperty('isNewPrice')
})

/*
 * Runs the address helpers against changed window addresses, and the platform check against
 * replaced user agents.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { getPageBaseUrl, getPlatform, getUrlQueryParam } from './page'

/**
 * Changes the address without loading a page, so the test goes on in the same window.
 */
const open = (path: string) => window.history.replaceState(null, '', path)

beforeEach(() => {
  Object.assign(window, { AppBaseConfig: { pageUrl: 'https://app.example.com' } })
})

test('share links lead to the same kind of address', () => {
  open('/index.html#/common/mine')
  expect(getPageBaseUrl()).toBe('https://app.example.com/#/')
  open('/common/mine')
  expect(getPageBaseUrl()).toBe('https://app.example.com/')
})

test.each([
  ['/#/common/chatShare?groupName=%E4%B8%AD&b=2', '中'],
  ['/?from=singlemessage#/common/chatShare?groupName=%E4%B8%AD', '中'],
  ['/#/common/chatShare?groupName=100%', '100%'],
  ['/#/common/chatShare?b=2', null],
])('the group name in %s is %j', (path, name) => {
  open(path)
  // The name is found after the "#" whether or not another query precedes it. "100%" can't be
  // decoded and comes back as it is; a missing name gives null.
  expect(getUrlQueryParam('groupName')).toBe(name)
})

test.each([
  ['Mozilla/5.0 (Linux; Android 11; M2101K7AG) AppleWebKit/537.36', 'Android'],
  ['Mozilla/5.0 (iPhone; CPU iPhone OS 14_8 like Mac OS X) AppleWebKit/605.1.15', 'IOS'],
  ['Mozilla/5.0 (iPad; U; CPU OS 4_3 like Mac OS X; en-us) AppleWebKit/533.17.9', 'IOS'],
  ['Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36', undefined],
])('%s', (userAgent, platform) => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(userAgent)
  // A desktop matches neither pattern and gives undefined.
  expect(getPlatform()).toBe(platform)
})

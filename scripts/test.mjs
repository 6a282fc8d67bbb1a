import { spawn } from 'node:child_process'
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, relative } from 'node:path'
import { stripVTControlCharacters } from 'node:util'
import { installPackages } from './packages.mjs'

const folder = mkdtempSync(join(tmpdir(), 'terravo-test-'))
const unitReport = join(folder, 'unit.json')

/** The journeys whose outcome depends on the hour: shifts, prices, lists of a day or a night. */
const atNight = [
  'gate/(goToWork|release)',
  'digMachine/(readStatistics|workAShift)',
  'driver/(goToWork|clockWithPhoto)',
  'orders/findOrders',
  'place/admitTrucks',
  'oil/recordOrder',
  'warehouse/weighTrucks',
]

/** Each run empties its own folder for screenshots, and gives a failed journey a second try. */
const journeysAt = (hour, name, command) => ({
  command: `${command} --retries=1 --output=test-results/${name} --reporter=dot,json`,
  env: { JOURNEY_HOUR: hour },
  report: join(folder, `${name}.json`),
  count: ({ stats }) => [stats.expected + stats.flaky, stats.unexpected],
  failures: (report) => journeysThatWere('unexpected', report),
  secondTries: (report) => journeysThatWere('flaky', report),
})

/** A step with a report counts its [passed, failed] tests, any other is one check. */
const steps = {
  types: { command: 'npm run --silent types' },
  lint: { command: 'npm run --silent lint' },
  format: { command: 'npm run --silent format -- --check' },
  unit: {
    command: `vitest run --reporter=default --reporter=json --outputFile.json="${unitReport}"`,
    report: unitReport,
    count: ({ numPassedTests, numFailedTests }) => [numPassedTests, numFailedTests],
    failures: ({ testResults }) =>
      testResults.flatMap(({ name, assertionResults }) =>
        assertionResults
          .filter(({ status }) => status === 'failed')
          .map(({ fullName, failureMessages }) => [
            `${relative('.', name)}: ${fullName}`,
            ...failureMessages,
          ]),
      ),
  },
  build: { command: 'npm run --silent build' },
  journeys: journeysAt(14, 'day', 'node scripts/installChromium.mjs && playwright test'),
  night: journeysAt(2, 'night', `playwright test ${atNight.map((file) => `"${file}"`).join(' ')}`),
}

/** Each with the messages of its first try. */
function journeysThatWere(status, { suites = [], specs = [] }) {
  const found = specs
    .filter(({ tests: [test] }) => test.status === status)
    .map(({ file, line, title, tests: [{ results }] }) => [
      `tests/${file}:${line}: ${title}`,
      ...results[0].errors.map(({ message }) => message),
    ])
  return [...found, ...suites.flatMap((suite) => journeysThatWere(status, suite))]
}

/** The exit code, and all that the command printed. */
function execute({ command, report, env: own }) {
  const env = { ...process.env, ...own, NO_COLOR: '1', PLAYWRIGHT_JSON_OUTPUT_FILE: report }
  const child = spawn(command, { shell: true, env, stdio: ['ignore', 'pipe', 'pipe'] })
  let output = ''
  for (const stream of [child.stdout, child.stderr])
    stream.setEncoding('utf8').on('data', (text) => (output += text))
  return new Promise((resolve) => child.on('close', (code) => resolve({ code, output })))
}

function countTests({ report, count }, code) {
  try {
    const [passed, failed] = count(JSON.parse(readFileSync(report, 'utf8')))
    return [passed, code === 0 ? failed : Math.max(failed, 1)]
  } catch {
    // It crashed before it wrote a report.
    return [0, 1]
  }
}

/** The tests that `find` takes from the step's report, each with its messages. */
function describeTests({ report }, find) {
  const found = report && existsSync(report) ? find(JSON.parse(readFileSync(report, 'utf8'))) : []
  return found.map((lines) => lines.join('\n'))
}

/** Each failed test; without any, how the step's output ends. */
function describeFailures(step, output) {
  const failed = describeTests(step, step.failures)
  return failed.length ? failed : [output.trimEnd().slice(-2000)]
}

/** CI's log keeps only its last 2,000 bytes, so the messages of a few failures fit into this. */
const ROOM_FOR_FAILURES = 1800

/** How it begins and how it ends: after a crash, the browser's own log is long. */
function shorten(text, bytes) {
  const whole = Buffer.from(text)
  const half = bytes >> 1
  return whole.length > bytes
    ? `${whole.toString('utf8', 0, half)} … ${whole.toString('utf8', whole.length - half)}`
    : text
}

function printFailures(texts) {
  const room = Math.max(ROOM_FOR_FAILURES / texts.length, 200)
  for (const text of texts) console.log(`\n${shorten(stripVTControlCharacters(text), room)}`)
}

const results = {}
const failures = []
const secondTries = []

async function run(name) {
  const step = steps[name]
  const start = performance.now()
  const { code, output } = await execute(step)
  const [passed, failed] = step.report ? countTests(step, code) : code === 0 ? [1, 0] : [0, 1]
  results[name] = { passed, failed }

  const seconds = ((performance.now() - start) / 1000).toFixed(1)
  const tests = step.report ? `, ${passed} passed, ${failed} failed` : ''
  if (failed) {
    console.log(`\n${output.trimEnd()}\n`)
    failures.push(...describeFailures(step, output).map((text) => `✗ ${name}: ${text}`))
  }
  if (step.secondTries)
    for (const text of describeTests(step, step.secondTries))
      secondTries.push(`↻ ${name}, passed at the second try: ${text}`)
  console.log(`${failed ? '✗' : '✓'} ${name} ${seconds} s${tests}`)
}

const all = Object.keys(steps)
const chosen = new Set(process.argv.length > 2 ? process.argv.slice(2) : all)
for (const name of chosen)
  if (!steps[name]) throw new Error(`No step "${name}". There are ${all.join(', ')}.`)

installPackages()
const journeys = ['journeys', 'night'].filter((name) => chosen.delete(name))
if (journeys.length) chosen.add('build')
const running = Object.fromEntries([...chosen].map((name) => [name, run(name)]))

// The unit tests take every core; types and lint leave most of them to the browsers.
await Promise.all([running.build, running.unit])
for (const name of journeys)
  if (results.build.passed) await run(name)
  else {
    results[name] = { passed: 0, failed: 1 }
    console.log(`✗ ${name}: nothing to open without a build`)
  }
await Promise.all(Object.values(running))
rmSync(folder, { recursive: true })
printFailures([...secondTries, ...failures])

const sum = (what) => Object.values(results).reduce((total, result) => total + result[what], 0)
console.log(`\n${sum('passed')} passed, ${sum('failed')} failed`)
process.exitCode = sum('failed') ? 1 : 0

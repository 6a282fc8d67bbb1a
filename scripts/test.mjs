import { spawn } from 'node:child_process'
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { installPackages } from './packages.mjs'

const folder = mkdtempSync(join(tmpdir(), 'terravo-test-'))
const unitReport = join(folder, 'unit.json')
const journeyReport = join(folder, 'journeys.json')

/** A step with a report counts its [passed, failed] tests, any other is one check. */
const steps = {
  types: { command: 'npm run --silent types' },
  lint: { command: 'npm run --silent lint' },
  format: { command: 'npm run --silent format -- --check' },
  unit: {
    command: `vitest run --reporter=default --reporter=json --outputFile.json="${unitReport}"`,
    report: unitReport,
    count: ({ numPassedTests, numFailedTests }) => [numPassedTests, numFailedTests],
  },
  build: { command: 'npm run --silent build' },
  journeys: {
    command: 'node scripts/installChromium.mjs && playwright test --reporter=line,json',
    report: journeyReport,
    count: ({ stats }) => [stats.expected, stats.unexpected + stats.flaky],
  },
}

/** The exit code, and all that the command printed. */
function execute(command) {
  const env = { ...process.env, NO_COLOR: '1', PLAYWRIGHT_JSON_OUTPUT_FILE: journeyReport }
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

const results = {}

async function run(name) {
  const step = steps[name]
  const start = performance.now()
  const { code, output } = await execute(step.command)
  const [passed, failed] = step.report ? countTests(step, code) : code === 0 ? [1, 0] : [0, 1]
  results[name] = { passed, failed }

  const seconds = ((performance.now() - start) / 1000).toFixed(1)
  const tests = step.report ? `, ${passed} passed, ${failed} failed` : ''
  if (failed) console.log(`\n${output.trimEnd()}\n`)
  console.log(`${failed ? '✗' : '✓'} ${name} ${seconds} s${tests}`)
}

const all = Object.keys(steps)
const chosen = new Set(process.argv.length > 2 ? process.argv.slice(2) : all)
for (const name of chosen)
  if (!steps[name]) throw new Error(`No step "${name}". There are ${all.join(', ')}.`)

installPackages()
const journeys = chosen.delete('journeys')
if (journeys) chosen.add('build')
await Promise.all([...chosen].map(run))

// Beside the other steps, a browser would be too slow.
if (journeys && results.build.passed) await run('journeys')
else if (journeys) {
  results.journeys = { passed: 0, failed: 1 }
  console.log('✗ journeys: nothing to open without a build')
}
rmSync(folder, { recursive: true })

const sum = (what) => Object.values(results).reduce((total, result) => total + result[what], 0)
console.log(`\n${sum('passed')} passed, ${sum('failed')} failed`)
process.exitCode = sum('failed') ? 1 : 0

import { liveThrough, planDay } from './randomDay';
import { shrink } from './shrink';
import { StandIn } from './standIn';

/**
 * The same days each time, so that a rare fault doesn't turn up in somebody else's change. `RUNS=100` lives through
 * so many new ones, and `SEED=12 RUNS=1` through that one again.
 */
const { RUNS, SEED = RUNS ? Math.floor(Math.random() * 1e6) : 1 } = process.env;
const runs = Number(RUNS ?? 5);
const firstSeed = Number(SEED);

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] });
  for (const level of ['warn', 'error'] as const)
    vi.spyOn(console, level).mockImplementation(() => undefined);
});
afterEach(() => void vi.useRealTimers());
afterAll(() => StandIn.forgetDemo());

/** A failing day, with only the steps that it takes. */
async function explain(seed: number): Promise<string> {
  const steps = await shrink(planDay(seed), async (some) => (await liveThrough(some)).faults.length > 0);
  const { faults, story } = await liveThrough(steps);
  return [`SEED=${seed} RUNS=1 fails:`, ...faults, '', 'It takes these steps:', ...story].join('\n');
}

it(
  `agrees with the server after days of random work and mishaps, from SEED=${firstSeed}`,
  async () => {
    for (let seed = firstSeed; seed < firstSeed + runs; seed++) {
      if ((await liveThrough(planDay(seed))).faults.length) expect.fail(await explain(seed));
    }
  },
  120_000 + runs * 10_000,
);

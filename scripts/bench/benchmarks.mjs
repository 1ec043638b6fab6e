// The benchmarks, in the order of the report. The method `measure` returns:
// - `value`: the result for the app, in `unit`;
// - `max` or `min`: the target;
// - `emptyAppValue`: the same measurement for an app that only shows one word, if it is useful for comparison.
// If the method throws an error, the report says that the value was not measured.
import { sizeBenchmarks } from './appSize.mjs';
import { frameBenchmarks } from './frameRate.mjs';
import { memoryBenchmark } from './memory.mjs';
import { ownMessageBenchmark, tabSwitchBenchmarks, todayCalculationBenchmark } from './responseTime.mjs';
import { coinBenchmark, startBenchmarks } from './startTime.mjs';

export const BENCHMARKS = [
  ...sizeBenchmarks,
  ...startBenchmarks,
  ...tabSwitchBenchmarks,
  ...frameBenchmarks,
  ownMessageBenchmark,
  todayCalculationBenchmark,
  coinBenchmark,
  memoryBenchmark,
];

/*
 * Collects timings under their names and reduces each name to one median, so that one slow round
 * has little weight. Flings have a map of their own, because they consist of many frames instead
 * of one wait. `print` reads both maps, so it comes after everything has been added.
 */
import type { Fling, Times } from "./measure.ts"

type Cells = { result: string; work: number; target: string }

/** Collects the results of all rounds and prints their medians as a table. */
export class Report {
  private readonly waits = new Map<string, { samples: Times[]; target: string }>()
  private readonly flings = new Map<string, Fling[]>()

  /** `target` is in milliseconds. */
  add(name: string, times: Times, target?: number): void {
    // Samples pile up under the name, but the target is that of the latest call.
    const { samples } = this.waits.get(name) ?? { samples: [] }
    this.waits.set(name, { samples: [...samples, times], target: target ? `${target} ms` : "" })
  }

  addFling(name: string, fling: Fling): void {
    this.flings.set(name, [...(this.flings.get(name) ?? []), fling])
  }

  print(): void {
    const rows: [string, Cells][] = []
    for (const [name, flings] of this.flings) {
      const work = median(flings.map(({ work }) => work))
      const white = median(flings.map(({ white }) => white))
      // The frames of all flings are pooled, so a longer fling weighs more here. `work` and
      // `white` count once per fling.
      const frames = flings.flatMap(({ frames }) => frames)
      const [typical, slow] = [median(frames), quantile(frames, 0.95)].map(Math.round)
      rows.push(
        [`${name}: completely white`, { result: `${Math.round(white)} %`, work, target: "0 %" }],
        [
          `${name}: frames, median / 95th percentile`,
          { result: `${typical} / ${slow} ms`, work, target: "17 / 34 ms" },
        ],
      )
    }
    for (const [name, { samples, target }] of this.waits) {
      const [wait, work] = [samples.map(({ wait }) => wait), samples.map(({ work }) => work)]
      rows.push([name, { result: `${Math.round(median(wait))} ms`, work: median(work), target }])
    }
    console.log("| | result | CPU time of the page | target |\n|---|--:|--:|--:|")
    for (const [name, { result, work, target }] of rows)
      console.log(`| ${name} | ${result} | ${Math.round(work)} ms | ${target} |`)
  }
}

/**
 * Picks an existing sample instead of interpolating: of 12 numbers, the median is at index 6, the
 * seventh smallest. The list must not be empty, and `part` must be below 1.
 */
const quantile = (numbers: number[], part: number): number =>
  numbers.toSorted((a, b) => a - b)[Math.floor(numbers.length * part)]!

const median = (numbers: number[]): number => quantile(numbers, 0.5)

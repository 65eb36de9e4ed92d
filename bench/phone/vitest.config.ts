import { defineConfig, mergeConfig } from "vitest/config"
import viteConfig from "../../vite.config.ts"

/** Runs the benchmark with the tools of the end-to-end tests. `npm test` doesn't include it. */
export default defineConfig((env) =>
  mergeConfig(viteConfig(env), {
    test: {
      include: ["bench/phone/run.ts"],
      globalSetup: "e2e/startClient.ts",
      testTimeout: 30 * 60_000,
      disableConsoleIntercept: true,
    },
  }),
)

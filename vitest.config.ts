import { playwright } from "@vitest/browser-playwright"
import { defineConfig, mergeConfig } from "vitest/config"
import { findChromium } from "./e2e/findChromium.ts"
import viteConfig from "./vite.config.ts"

export default defineConfig((env) =>
  mergeConfig(viteConfig(env), {
    test: {
      // Long, because a busy machine can be slow. Only failing tests take that much time.
      testTimeout: 60_000,
      hookTimeout: 60_000,
      expect: { poll: { timeout: 20_000 } },
      // Otherwise, a failed assertion about a record prints its whole table. If an assertion shows no
      // difference, it is further inside: raise the number to see it.
      diff: { maxDepth: 3 },
      projects: [
        {
          extends: true,
          test: {
            name: "logic",
            environment: "node",
            include: ["{app,service}/**/*.test.{ts,tsx}"],
            exclude: ["**/*.browser.test.*"],
          },
        },
        {
          extends: true,
          test: {
            name: "browser",
            include: ["app/**/*.browser.test.{ts,tsx}"],
            // Each test file is a page of its own. With more workers, they only slow each other
            // down.
            maxWorkers: 4,
            sequence: { groupOrder: 1 },
            setupFiles: "app/testing/setUp.ts",
            browser: {
              enabled: true,
              headless: true,
              screenshotFailures: false,
              provider: playwright({
                launchOptions: {
                  executablePath: findChromium(),
                  // Provides a microphone that records beeps, and grants access to it without
                  // asking.
                  args: ["--use-fake-device-for-media-stream", "--use-fake-ui-for-media-stream"],
                },
              }),
              instances: [{ browser: "chromium", viewport: { width: 390, height: 844 } }],
            },
          },
        },
        {
          extends: true,
          test: {
            name: "journeys",
            environment: "node",
            include: ["e2e/**/*.test.ts"],
            globalSetup: "./e2e/startClient.ts",
            testTimeout: 240_000,
            fileParallelism: false,
            sequence: { groupOrder: 2 },
          },
        },
      ],
    },
  }),
)

import { setupI18n } from "@lingui/core"
import { compileMessage } from "@lingui/message-utils/compileMessage"

/**
 * The client's only translation instance. Until a language is active, its locale is "und"
 * (undetermined). This has no texts, so the English defaults are used.
 */
export const i18n = setupI18n({ locale: "und", locales: ["en"], messages: { und: {} } })

// Production builds of the library have no compiler, and would show "{count, plural, …}".
i18n.setMessagesCompiler(compileMessage)

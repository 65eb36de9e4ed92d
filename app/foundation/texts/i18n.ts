import { setupI18n } from "@lingui/core"
import { compileMessage } from "@lingui/message-utils/compileMessage"

/**
 * The client's one translation instance. Until a language is active it answers as the
 * undetermined language "und", which has no catalog, so that every text shows its English default.
 */
export const i18n = setupI18n({ locale: "und", locales: ["en"], messages: { und: {} } })

// Production builds of the library come without a compiler and would show "{count, plural, …}".
i18n.setMessagesCompiler(compileMessage)

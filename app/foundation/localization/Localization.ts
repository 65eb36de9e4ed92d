import { catalogs } from "@/i18n"
import { ignoreUnreachable, reporting } from "@/platform/analytics"
import { EventEmitter, type Subscription } from "@/platform/events"
import {
  getLocales,
  getVariants,
  isPageRTL,
  onLocalesChanged,
  setPageLanguage,
} from "@/platform/locale"
import {
  DISALLOW_FIND_BEST_AVAILABLE_LANGUAGE,
  FALLBACK_LANGUAGE_LOCALE,
  FALLBACK_LANGUAGE_RTL,
  isHIX,
} from "../configuration"
import { SharedStorage, STORAGE_KEY_LOCALE } from "../storage"
import { i18n } from "../texts/i18n"
import { chooseLanguage } from "./chooseLanguage"
import { loadCatalog } from "./loadCatalog"

/** Sets the language of the interface and notifies listeners when it changes. */
class LocalizationService {
  /** The tags of the available languages, in the order in which they are offered. */
  readonly languages: readonly string[] = Object.keys(catalogs)
  readonly i18n = i18n
  private readonly emitter = new EventEmitter<{ onLocalizationChanged: [languageTag: string] }>()
  private latestChoice?: string

  constructor() {
    onLocalesChanged(() => void this.setLocale().catch(ignoreUnreachable("change the language")))
  }

  /** The active language; "und" until the first one is chosen. */
  getLocale(): string {
    return i18n.locale
  }

  isRTL(): boolean {
    return isPageRTL()
  }

  onLocalizationChanged(listener: (languageTag: string) => void): Subscription {
    return this.emitter.addListener("onLocalizationChanged", listener)
  }

  /**
   * Changes the language and remembers the choice. Without an argument: the remembered language, or
   * else the available one that the device's user prefers.
   */
  async setLocale(languageTag?: string): Promise<void> {
    if (languageTag) await SharedStorage.setItem(STORAGE_KEY_LOCALE, languageTag)
    const stored = languageTag
      ? undefined
      : await SharedStorage.getItem(STORAGE_KEY_LOCALE).catch(reporting("read the language"))
    const choice = chooseLanguage({ asked: languageTag, stored }, getLocales(), {
      languages: this.languages,
      fallback: { languageTag: FALLBACK_LANGUAGE_LOCALE, isRTL: FALLBACK_LANGUAGE_RTL },
      isExactMatchOnly: Boolean(DISALLOW_FIND_BEST_AVAILABLE_LANGUAGE),
      isDeviceIgnored: isHIX,
    })
    await this.activate(choice.languageTag, choice.isRTL)
  }

  /**
   * The language changes when its texts have been loaded, unless another one was chosen in the
   * meantime.
   */
  async activate(languageTag: string, isRTL: boolean): Promise<void> {
    this.latestChoice = languageTag
    await loadCatalog(languageTag)
    if (languageTag !== this.latestChoice || languageTag === i18n.locale) return
    // The first tag determines plural rules and formats. For a language without texts, this is
    // English.
    const written = this.languages.includes(languageTag) ? languageTag : this.languages[0]!
    i18n.activate(languageTag, [...getVariants(written), written])
    setPageLanguage({ languageTag, isRTL })
    this.emitter.emit("onLocalizationChanged", languageTag)
  }
}

export const Localization = new LocalizationService()
